add_library(halcor_build_options INTERFACE)
target_compile_options(halcor_build_options INTERFACE
    # Without the path of this folder in them, ccache shares compiled files between clones.
    -fmacro-prefix-map=${CMAKE_SOURCE_DIR}/=
    -Wall -Wextra -Wnon-virtual-dtor -Woverloaded-virtual
    # In a batch, gcc takes every source file for a header.
    $<$<CXX_COMPILER_ID:GNU>:-Wno-subobject-linkage>)
target_compile_definitions(halcor_build_options INTERFACE
    QT_MESSAGELOGCONTEXT
    QT_NO_KEYWORDS
    QT_NO_FOREACH
    QT_NO_CAST_FROM_ASCII
    QT_NO_CAST_TO_ASCII
    QT_NO_CAST_FROM_BYTEARRAY
    QT_NO_URL_CAST_FROM_STRING
    QT_NO_NARROWING_CONVERSIONS_IN_CONNECT
    QT_DISABLE_DEPRECATED_BEFORE=0x060400)

if(HALCOR_SANITIZE)
    target_compile_options(halcor_build_options INTERFACE
        -fsanitize=address,undefined,fuzzer-no-link -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
    target_link_options(halcor_build_options INTERFACE -fsanitize=address,undefined -fuse-ld=lld)
endif()

get_target_property(MOC Qt6::moc LOCATION)
configure_file(cmake/moc.in moc @ONLY FILE_PERMISSIONS OWNER_READ OWNER_WRITE OWNER_EXECUTE)
set(CMAKE_AUTOMOC_COMPILER_PREDEFINES OFF)
set(CMAKE_AUTOGEN_ORIGIN_DEPENDS OFF)

# CMake 3.25 doesn't run moc again when a file joins a target that is already built.
function(halcor_use_moc target sources)
    set_target_properties(${target} PROPERTIES AUTOMOC ON AUTOMOC_EXECUTABLE ${PROJECT_BINARY_DIR}/moc)
    if(NOT "${sources}" STREQUAL "${${target}_MOC_SOURCES}")
        file(REMOVE ${CMAKE_CURRENT_BINARY_DIR}/${target}_autogen/timestamp)
        set(${target}_MOC_SOURCES "${sources}" CACHE INTERNAL "")
    endif()
endfunction()

# One static library from src/, which other modules may include from, and
# src/impl/, which only the module itself and its tests see.
# The tests of tests/*Test.cpp become one program, <name>_tests; each file of
# fuzzers/ becomes a program of its own, which ctest runs for some seconds.
# Neighbouring source files are compiled in one batch, so that their file-local names meet: give them names
# that differ.
function(halcor_module name)
    cmake_parse_arguments(ARG "" "" "LINK;LINK_PRIVATE;TEST_LINK" ${ARGN})
    set(dir ${CMAKE_CURRENT_SOURCE_DIR})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${dir}/src/*.cpp ${dir}/src/*.h)
    file(GLOB_RECURSE units CONFIGURE_DEPENDS ${dir}/src/*.cpp)
    if(units)
        add_library(${name} STATIC ${sources})
        halcor_use_moc(${name} "${sources}")
        target_include_directories(${name} PUBLIC ${dir}/src PRIVATE ${dir}/src/impl)
        target_link_libraries(${name} PUBLIC ${ARG_LINK} PRIVATE ${ARG_LINK_PRIVATE} halcor_build_options)
    else()
        add_library(${name} INTERFACE)
        target_include_directories(${name} INTERFACE ${dir}/src)
        target_link_libraries(${name} INTERFACE ${ARG_LINK})
    endif()

    file(GLOB tests CONFIGURE_DEPENDS ${dir}/tests/*.cpp ${dir}/tests/*.h)
    if(tests)
        add_executable(${name}_tests ${tests})
        halcor_use_moc(${name}_tests "${tests}")
        target_compile_options(${name}_tests PRIVATE -O0) # compiling them takes longer than running them
        target_include_directories(${name}_tests PRIVATE ${dir}/src/impl)
        target_link_libraries(${name}_tests PRIVATE ${name} ${ARG_LINK_PRIVATE} ${ARG_TEST_LINK} test_support halcor_build_options)
        add_test(NAME ${name} COMMAND ${name}_tests)
        set_tests_properties(${name} PROPERTIES
            TIMEOUT 300
            # Tests read the system's words.
            ENVIRONMENT "LC_ALL=C.UTF-8;LANGUAGE=;LSAN_OPTIONS=suppressions=\"${PROJECT_SOURCE_DIR}/cmake/leak-suppressions.txt\":print_suppressions=0")
    endif()

    file(GLOB benchmarks CONFIGURE_DEPENDS ${dir}/benchmarks/*.cpp)
    if(HALCOR_BENCHMARKS AND benchmarks)
        add_executable(${name}_benchmark ${benchmarks})
        target_include_directories(${name}_benchmark PRIVATE ${dir}/src/impl)
        target_link_libraries(${name}_benchmark PRIVATE benchmark_support ${name} ${ARG_LINK_PRIVATE} ${ARG_TEST_LINK} halcor_build_options)
        set_property(GLOBAL APPEND PROPERTY HALCOR_BENCHMARK_PROGRAMS ${name}_benchmark)
    endif()

    file(GLOB fuzzers CONFIGURE_DEPENDS ${dir}/fuzzers/*.cpp)
    if(HALCOR_SANITIZE)
        foreach(source ${fuzzers})
            cmake_path(GET source STEM fuzzer)
            add_executable(${fuzzer} ${source})
            target_include_directories(${fuzzer} PRIVATE ${dir}/src/impl)
            target_link_libraries(${fuzzer} PRIVATE ${name} ${ARG_LINK_PRIVATE} halcor_build_options)
            target_link_options(${fuzzer} PRIVATE -fsanitize=fuzzer)
            # The same inputs every time, so that a change never fails for another's fault.
            add_test(NAME ${fuzzer} COMMAND ${fuzzer} -seed=1 -runs=300000 -timeout=5 -verbosity=0
                -dict=${dir}/fuzzers/${fuzzer}.dict)
        endforeach()
    endif()
endfunction()
