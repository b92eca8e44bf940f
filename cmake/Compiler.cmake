# How every source file of Brenlix is compiled: language, warnings, compiler cache, output folders.

set(CMAKE_CXX_STANDARD 17)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_POSITION_INDEPENDENT_CODE ON)
set(CMAKE_AUTOMOC ON)

if(NOT CMAKE_BUILD_TYPE)
    set(CMAKE_BUILD_TYPE Release)
endif()

# Programs find "presets.dat" and the other installed data beside themselves.
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY "${PROJECT_BINARY_DIR}/bin")
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY "${PROJECT_BINARY_DIR}/lib")
set(CMAKE_INSTALL_RPATH $ORIGIN) # once installed, they find their libraries there too

add_compile_options(-Wall -Wextra -Wshadow=local -Wnon-virtual-dtor -Woverloaded-virtual -Wvla)
option(BRENLIX_WARNINGS_ARE_ERRORS "Stop the build at the first warning, as the presets do" OFF)
set(CMAKE_COMPILE_WARNING_AS_ERROR ${BRENLIX_WARNINGS_ARE_ERRORS})

add_compile_definitions(QT_NO_FOREACH QT_NO_KEYWORDS)

set(BRENLIX_SANITIZE "" CACHE STRING "Sanitizers to build with, as -fsanitize takes them")
if(BRENLIX_SANITIZE)
    add_compile_options(-fsanitize=${BRENLIX_SANITIZE} -fno-omit-frame-pointer -fno-sanitize-recover=undefined)
    add_link_options(-fsanitize=${BRENLIX_SANITIZE})
    # The added checks hide from GCC that a value is only read once it is set.
    add_compile_options(-Wno-maybe-uninitialized)
endif()

# The cache sees paths relative to the checkout, so that a fresh clone in another folder reuses the
# objects of an earlier one. It remembers the hashes of unchanged files (INODECACHE): a precompiled header
# has up to 300 MB, and every source that uses it would hash it again.
find_program(CCACHE_PROGRAM ccache)
if(CCACHE_PROGRAM AND NOT CMAKE_CXX_COMPILER_LAUNCHER)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        "${CMAKE_COMMAND}" -E env
        "CCACHE_BASEDIR=${PROJECT_SOURCE_DIR}" CCACHE_NOHASHDIR=1 CCACHE_INODECACHE=1 CCACHE_MAXSIZE=10G
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
        "${CCACHE_PROGRAM}")
endif()
