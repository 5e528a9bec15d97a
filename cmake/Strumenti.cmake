# The build runs programs of its own, which draw pictures and make the first catalogue. A build for another platform
# can't run what it compiles, and takes them from a finished build of the same sources for this machine.
if(CMAKE_CROSSCOMPILING)
    set(ZELVO_BUILD_HOST "" CACHE PATH "A build of this project for the machine that compiles")
    if(NOT EXISTS "${ZELVO_BUILD_HOST}/strumenti.cmake")
        message(FATAL_ERROR "Build the project for this machine first, and name that folder: -DZELVO_BUILD_HOST=FOLDER")
    endif()
    include("${ZELVO_BUILD_HOST}/strumenti.cmake")
endif()

function(esporta_strumenti)
    if(NOT CMAKE_CROSSCOMPILING)
        export(TARGETS ${ARGN} FILE "${PROJECT_BINARY_DIR}/strumenti.cmake")
    endif()
endfunction()
