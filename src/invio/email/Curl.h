#pragma once

#include <curl/curl.h>

// clang-format off
#define FUNZIONI_CURL(X) \
    X(easy_cleanup) X(easy_getinfo) X(easy_init) X(easy_perform) X(easy_setopt) X(easy_strerror) X(global_init) \
    X(mime_addpart) X(mime_data) X(mime_data_cb) X(mime_encoder) X(mime_free) X(mime_headers) \
    X(mime_init) X(mime_type) X(slist_append) X(slist_free_all) X(version_info)
// clang-format on

/// The functions of libcurl that we call. That of a Linux desktop brings some twenty libraries with it, a tenth of the
/// application's start: there it is loaded with the first mail.
struct Curl
{
    /// Throws when the library is not there.
    static const Curl &get();

#define DICHIARA(nome) decltype(&curl_##nome) nome;
    FUNZIONI_CURL(DICHIARA)
#undef DICHIARA
};
