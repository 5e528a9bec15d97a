# One floor of the house is one library: every source below its folders, linked only to what lies below it.
#   aggiungi_piano(NAME FOLDERS common LINKS Qt6::Core ...)
function(aggiungi_piano nome)
    cmake_parse_arguments(ARG "" "" "FOLDERS;LINKS" ${ARGN})
    set(sorgenti "")
    foreach(cartella IN LISTS ARG_FOLDERS)
        file(GLOB_RECURSE trovati CONFIGURE_DEPENDS
             "${CMAKE_CURRENT_SOURCE_DIR}/${cartella}/*.cpp" "${CMAKE_CURRENT_SOURCE_DIR}/${cartella}/*.h")
        list(APPEND sorgenti ${trovati})
    endforeach()
    add_library(${nome} STATIC ${sorgenti})
    target_link_libraries(${nome} PUBLIC ${ARG_LINKS})
    target_include_directories(${nome} PUBLIC "${PROJECT_SOURCE_DIR}/src")
    regole_di_casa(${nome})
endfunction()

# What holds for every target of ours: warnings are errors, and Qt's headers are compiled once.
function(regole_di_casa nome)
    target_compile_options(${nome} PRIVATE -Wall -Wextra -Werror -fpch-preprocess)
    target_compile_definitions(${nome} PRIVATE QT_NO_CAST_FROM_ASCII QT_NO_CAST_TO_ASCII QT_NO_FOREACH QT_NO_KEYWORDS
        QT_NO_JAVA_STYLE_ITERATORS QT_NO_URL_CAST_FROM_STRING)
    # Screens join the navigator from their own files, which no other file may name: the linker takes them all.
    set_target_properties(${nome} PROPERTIES LINK_LIBRARY_OVERRIDE_views WHOLE_ARCHIVE)
    # moc looks at a new file only when it runs again, and a changed list of files alone does not make it.
    file(REMOVE "${CMAKE_CURRENT_BINARY_DIR}/${nome}_autogen/timestamp")
    # Named without a path, so that ccache finds them in every checkout. A file still includes what it uses.
    target_precompile_headers(${nome} PRIVATE <QtCore/QtCore> <algorithm> <any> <array> <cmath> <functional> <limits>
        <memory> <optional> <utility> <vector>)
endfunction()
