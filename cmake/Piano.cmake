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
    target_compile_features(${nome} PUBLIC cxx_std_20)
    regole_di_casa(${nome})
endfunction()

option(ZELVO_WERROR "Warnings of GCC and clang are errors" ${PROJECT_IS_TOP_LEVEL})

function(opzioni_di_casa nome)
    if(MSVC)
        target_compile_options(${nome} PRIVATE /W3 /utf-8 /bigobj /Zc:preprocessor)
        target_compile_definitions(${nome} PRIVATE NOMINMAX)
    elseif(CMAKE_CXX_COMPILER_ID MATCHES "GNU|Clang")
        target_compile_options(${nome} PRIVATE -Wall -Wextra $<$<BOOL:${ZELVO_WERROR}>:-Werror>
            "-ffile-prefix-map=${PROJECT_SOURCE_DIR}/="
            "$<$<CXX_COMPILER_ID:GNU>:-fpch-preprocess;-Wno-subobject-linkage>"
            "$<$<CXX_COMPILER_ID:Clang,AppleClang>:SHELL:-Xclang -fno-pch-timestamp>") # for ccache, as GCC's first
    endif()
    target_compile_definitions(${nome} PRIVATE QT_NO_CAST_FROM_ASCII QT_NO_CAST_TO_ASCII QT_NO_FOREACH QT_NO_KEYWORDS
        QT_NO_JAVA_STYLE_ITERATORS QT_NO_URL_CAST_FROM_STRING)
endfunction()

# Qt's headers are compiled once for all targets. They are named without a path, so that ccache finds them in every
# checkout. A file still includes what it uses.
file(CONFIGURE OUTPUT intestazioni.cpp CONTENT "")
add_library(intestazioni OBJECT "${PROJECT_BINARY_DIR}/intestazioni.cpp")
set_target_properties(intestazioni PROPERTIES AUTOMOC OFF)
target_link_libraries(intestazioni PRIVATE Qt6::Core)
opzioni_di_casa(intestazioni)
target_precompile_headers(intestazioni PRIVATE <QtCore/QtCore> <algorithm> <any> <array> <cmath> <functional> <limits>
    <memory> <optional> <utility> <vector>)

# What holds for every target of ours: warnings are errors, and the sources of a folder are compiled as one, so the
# names that a file keeps to itself must differ from those of its neighbours.
function(regole_di_casa nome)
    opzioni_di_casa(${nome})
    target_precompile_headers(${nome} REUSE_FROM intestazioni)
    # Screens join the navigator from their own files, which no other file may name: the linker takes them all.
    set_target_properties(${nome} PROPERTIES LINK_LIBRARY_OVERRIDE_views WHOLE_ARCHIVE)

    get_target_property(sorgenti ${nome} SOURCES)
    set_target_properties(${nome} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP AUTOGEN_ORIGIN_DEPENDS OFF
        OPTIMIZE_DEPENDENCIES ON)
    foreach(sorgente IN LISTS sorgenti)
        get_filename_component(cartella "${sorgente}" ABSOLUTE)
        get_filename_component(cartella "${cartella}" DIRECTORY)
        file(RELATIVE_PATH cartella "${PROJECT_SOURCE_DIR}" "${cartella}")
        string(MAKE_C_IDENTIFIER "${cartella}" gruppo)
        set_source_files_properties("${sorgente}" PROPERTIES UNITY_GROUP "${gruppo}")
    endforeach()

    # moc looks at a new file only when it runs again, and a changed list of files alone does not make it.
    string(MD5 impronta "${sorgenti}")
    if(NOT impronta STREQUAL "${ZELVO_SORGENTI_${nome}}")
        set(ZELVO_SORGENTI_${nome} "${impronta}" CACHE INTERNAL "")
        file(REMOVE "${CMAKE_CURRENT_BINARY_DIR}/${nome}_autogen/timestamp")
    endif()
endfunction()
