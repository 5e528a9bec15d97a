#pragma once
// Compiled once a target. A file still includes what it uses.
#include <QtCore/QtCore>

#include <algorithm>
#include <any>
#include <array>
#include <cmath>
#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <utility>
#include <vector>
