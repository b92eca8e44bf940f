# `cmake --install`: the programs with their libraries and data in one folder, and what leads the user there.

set(home lib/brenlix)
set(built "${CMAKE_RUNTIME_OUTPUT_DIRECTORY}")

get_property(libraries GLOBAL PROPERTY BRENLIX_LIBRARIES)
install(TARGETS brenlix brenlix-server ${libraries} DESTINATION ${home})
install(FILES "${built}/defaults.ini" "${built}/presets.dat" DESTINATION ${home})
foreach(folder catalog media pages schemas translations)
    install(DIRECTORY "${built}/${folder}" DESTINATION ${home})
endforeach()

foreach(program brenlix brenlix-server)
    file(MAKE_DIRECTORY "${PROJECT_BINARY_DIR}/links")
    file(CREATE_LINK ../${home}/${program} "${PROJECT_BINARY_DIR}/links/${program}" SYMBOLIC)
endforeach()
install(DIRECTORY "${PROJECT_BINARY_DIR}/links/" DESTINATION bin)
install(FILES "${PROJECT_SOURCE_DIR}/resources/brenlix.desktop" DESTINATION share/applications)
install(FILES "${built}/media/brenlix.png" DESTINATION share/icons/hicolor/128x128/apps)
