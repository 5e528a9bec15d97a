# What comes from others and becomes part of the application: the typeface, the icons and the maps' library. Each is
# looked for where distributions put it; its variable names another place.
set(ZELVO_CARTELLE_DATI "$ENV{XDG_DATA_DIRS}")
if(NOT CMAKE_HOST_WIN32)
    string(REPLACE ":" ";" ZELVO_CARTELLE_DATI "${ZELVO_CARTELLE_DATI}")
endif()
foreach(prefisso IN LISTS CMAKE_PREFIX_PATH CMAKE_SYSTEM_PREFIX_PATH ITEMS /usr/local /usr)
    list(APPEND ZELVO_CARTELLE_DATI "${prefisso}/share")
endforeach()

# These files are the same for every platform, so a build for another one takes them from this machine.
#   trova_esterno(VARIABLE FILE FOLDER...)
function(trova_esterno variabile nome)
    find_file(${variabile} "${nome}" PATHS ${ZELVO_CARTELLE_DATI} PATH_SUFFIXES ${ARGN} NO_CMAKE_FIND_ROOT_PATH)
    if(NOT ${variabile})
        message(FATAL_ERROR "${nome} was not found. Install it, or say where it is: -D${variabile}=FOLDER/${nome}")
    endif()
endfunction()

trova_esterno(ZELVO_LATO Lato-Regular.ttf fonts/truetype/lato fonts/lato fonts/lato-fonts fonts/TTF)
trova_esterno(ZELVO_ICONE materialdesignicons-webfont.ttf fonts/truetype/materialdesignicons-webfont fonts/TTF)
trova_esterno(ZELVO_ICONE_CSS materialdesignicons.css fonts-materialdesignicons-webfont/css)
trova_esterno(ZELVO_LEAFLET leaflet.min.js javascript/leaflet)
