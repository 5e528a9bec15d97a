# The application folder as an installation has it, for programs that run where they were built: our files, by links, and
# the pictures that the build draws.
set(ZELVO_CARTELLA_APP "${PROJECT_BINARY_DIR}/share/zelvocatalog")

function(collega originale collegamento)
    if(CMAKE_HOST_WIN32 AND IS_DIRECTORY "${originale}") # a symbolic link takes a privilege there, a junction does not
        if(NOT EXISTS "${collegamento}")
            file(TO_NATIVE_PATH "${originale}" originale)
            file(TO_NATIVE_PATH "${collegamento}" collegamento)
            execute_process(COMMAND cmd /c mklink /J "${collegamento}" "${originale}" COMMAND_ERROR_IS_FATAL ANY)
        endif()
    else()
        file(CREATE_LINK "${originale}" "${collegamento}" COPY_ON_ERROR SYMBOLIC)
    endif()
endfunction()

file(GLOB voci CONFIGURE_DEPENDS RELATIVE "${PROJECT_SOURCE_DIR}" "${PROJECT_SOURCE_DIR}/assets/*")
list(REMOVE_ITEM voci assets/disegni)
foreach(voce IN ITEMS lang excel LISTS voci)
    get_filename_component(cartella "${ZELVO_CARTELLA_APP}/${voce}" DIRECTORY)
    file(MAKE_DIRECTORY "${cartella}")
    collega("${PROJECT_SOURCE_DIR}/${voce}" "${ZELVO_CARTELLA_APP}/${voce}")
endforeach()
