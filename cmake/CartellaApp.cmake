# The application folder as an installation has it, for programs that run where they were built: our files, by links, and
# the pictures that the build draws.
set(ZELVO_CARTELLA_APP "${PROJECT_BINARY_DIR}/share/zelvocatalog")

file(GLOB voci CONFIGURE_DEPENDS RELATIVE "${PROJECT_SOURCE_DIR}" "${PROJECT_SOURCE_DIR}/assets/*")
list(REMOVE_ITEM voci assets/disegni)
foreach(voce IN ITEMS lang excel LISTS voci)
    get_filename_component(cartella "${ZELVO_CARTELLA_APP}/${voce}" DIRECTORY)
    file(MAKE_DIRECTORY "${cartella}")
    file(CREATE_LINK "${PROJECT_SOURCE_DIR}/${voce}" "${ZELVO_CARTELLA_APP}/${voce}" COPY_ON_ERROR SYMBOLIC)
endforeach()

install(DIRECTORY "${PROJECT_SOURCE_DIR}/lang" "${PROJECT_SOURCE_DIR}/excel" DESTINATION share/zelvocatalog)
install(DIRECTORY "${PROJECT_SOURCE_DIR}/assets" DESTINATION share/zelvocatalog PATTERN disegni EXCLUDE)
install(DIRECTORY "${ZELVO_CARTELLA_APP}/assets" DESTINATION share/zelvocatalog
    FILES_MATCHING PATTERN "*.png" PATTERN "*.jpg" PATTERN "sprites.xml")
