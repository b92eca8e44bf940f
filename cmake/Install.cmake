# `cmake --install`: the programs with their libraries in one folder, their data in another, and what leads the
# user there.

set(home lib/brenlix)
set(data share/brenlix)
set(built "${CMAKE_RUNTIME_OUTPUT_DIRECTORY}")

# Removes what another version has installed there.
function(replace_installed path)
    install(CODE "file(REMOVE_RECURSE \"\$ENV{DESTDIR}\${CMAKE_INSTALL_PREFIX}/${path}\")")
endfunction()

function(install_link folder name target)
    file(MAKE_DIRECTORY "${PROJECT_BINARY_DIR}/links")
    file(CREATE_LINK "${target}" "${PROJECT_BINARY_DIR}/links/${name}" SYMBOLIC)
    replace_installed(${folder}/${name})
    install(FILES "${PROJECT_BINARY_DIR}/links/${name}" DESTINATION ${folder})
endfunction()

# Folders that are missing are for everybody, whatever the umask of the one who installs: other programs use them too.
foreach(folder bin ${home} ${data} share/applications share/icons/hicolor/128x128/apps)
    install(CODE "execute_process(COMMAND sh -c [[umask 022 && mkdir -p \"$0\"]]
        \"\$ENV{DESTDIR}\${CMAKE_INSTALL_PREFIX}/${folder}\")")
endforeach()

get_property(libraries GLOBAL PROPERTY BRENLIX_LIBRARIES)
install(TARGETS brenlix brenlix-server ${libraries} DESTINATION ${home})
foreach(program brenlix brenlix-server)
    install_link(bin ${program} ../${home}/${program})
endforeach()

install(FILES "${built}/defaults.ini" "${built}/presets.dat" DESTINATION ${data})
foreach(folder catalog media pages schemas translations)
    replace_installed(${data}/${folder}) # not all of ${data}: below ~/.local it also holds the user's projects
    install(DIRECTORY "${built}/${folder}" DESTINATION ${data})
endforeach()
foreach(name defaults.ini presets.dat catalog media pages schemas translations)
    install_link(${home} ${name} ../../${data}/${name}) # programs find their data beside themselves
endforeach()

install(FILES "${PROJECT_SOURCE_DIR}/resources/brenlix.desktop" DESTINATION share/applications)
install(FILES "${built}/media/brenlix.png" DESTINATION share/icons/hicolor/128x128/apps)
