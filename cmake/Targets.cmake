include(GoogleTest)

# Automoc looks at a new file only when one that it knows has changed as well: has it look again.
function(brenlix_moc_new_files target)
    get_target_property(sources ${target} SOURCES)
    if(NOT "${sources}" STREQUAL "${BRENLIX_SOURCES_OF_${target}}")
        set(BRENLIX_SOURCES_OF_${target} "${sources}" CACHE INTERNAL "")
        file(REMOVE "${CMAKE_CURRENT_BINARY_DIR}/${target}_autogen/timestamp")
    endif()
endfunction()

# brenlix_library(name [LINKS target...] [PRIVATE_LINKS target...] [PRECOMPILE header...])
#
# One shared library from all sources of the calling folder. LINKS are the libraries whose headers
# its own headers include. PRECOMPILE pays for headers as heavy as OGRE's, from ten sources on; Qt's take as
# long to load precompiled as to read.
function(brenlix_library name)
    cmake_parse_arguments(ARG "" "" "LINKS;PRIVATE_LINKS;PRECOMPILE" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp *.h)
    list(REMOVE_ITEM sources "${CMAKE_CURRENT_SOURCE_DIR}/main.cpp") # that of a program
    add_library(${name} SHARED ${sources})
    brenlix_moc_new_files(${name})
    target_include_directories(${name} PUBLIC "${PROJECT_SOURCE_DIR}")
    target_link_libraries(${name} PUBLIC ${ARG_LINKS} PRIVATE ${ARG_PRIVATE_LINKS})
    if(ARG_PRECOMPILE)
        target_precompile_headers(${name} PRIVATE ${ARG_PRECOMPILE})
    endif()
    set_target_properties(${name} PROPERTIES OUTPUT_NAME brenlix-${name})
    set_property(GLOBAL APPEND PROPERTY BRENLIX_LIBRARIES ${name})
endfunction()

# brenlix_tests(library [SCREEN] [TIMEOUT n] [LINKS target...])
#
# The test program of one library, from all sources of the folder named after it. A folder of another name
# tests what several libraries (LINKS) do together. CTest runs every test in a process of its own, with a
# home and a temporary folder of its own, on a German system. SCREEN tests get an X display. TIMEOUT is in
# seconds.
function(brenlix_tests library)
    cmake_parse_arguments(ARG "SCREEN" "TIMEOUT" "LINKS" ${ARGN})
    if(NOT ARG_TIMEOUT)
        set(ARG_TIMEOUT 600)
    endif()
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS "${library}/*.cpp" "${library}/*.h")
    set(program test-${library})
    add_executable(${program} ${sources})
    brenlix_moc_new_files(${program})
    target_link_libraries(${program} PRIVATE $<TARGET_NAME_IF_EXISTS:${library}> ${ARG_LINKS} test-support)
    target_compile_definitions(${program} PRIVATE BRENLIX_TEST_NEEDS_SCREEN=$<BOOL:${ARG_SCREEN}>)
    target_sources(${program} PRIVATE "${PROJECT_SOURCE_DIR}/tests/support/main.cpp")
    target_precompile_headers(${program} REUSE_FROM test-support)
    add_dependencies(${program} program-data)
    gtest_discover_tests(${program}
        TEST_PREFIX ${library}. DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60
        PROPERTIES TIMEOUT ${ARG_TIMEOUT} ENVIRONMENT LC_ALL=de_DE.UTF-8)
endfunction()
