#pragma once

class Atlante;
class Glifi;

/// Draws the pictures of the controls. They are white, so that the theme can give them any colour.
void disegnaFigureTema(Atlante &atlante, const Glifi &glifi);
