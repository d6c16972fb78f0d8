# Precompiled headers that go together with the compiler cache, also across checkouts.
#
# A precompiled header holds the full paths of its checkout, so it is never cached itself, and the cache must
# not judge a source by its bytes. It is judged by a sum of the text that it was made from.

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
        CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
    # The cache shortens the paths of headers, but not those with a space: from there another checkout would take them as they
    # are, and see no change of its own files.
    if(CMAKE_SOURCE_DIR MATCHES " ")
        list(INSERT CMAKE_CXX_COMPILER_LAUNCHER 1 CCACHE_NAMESPACE=${CMAKE_SOURCE_DIR})
        list(PREPEND CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/tools/list-headers)
    endif()
endif()

# Lets the sources of a target begin with the header that was precompiled for OWNER.
function(use_precompiled TARGET OWNER)
    target_compile_options(${TARGET} PRIVATE "SHELL:-include-pch ${OWNER}.pch")
    get_target_property(SOURCES ${TARGET} SOURCES)
    list(FILTER SOURCES INCLUDE REGEX "\\.cpp$")
    set_source_files_properties(${SOURCES} PROPERTIES OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/${OWNER}.pch)
endfunction()

# CMake would make the paths in the list of included headers absolute, and ninja cuts them at an `&` or a `'`: with such a folder
# everything would be built each time.
cmake_policy(SET CMP0116 OLD)

# precompile(TARGET HEADER [FILE…]): precompiles the header with the target's options, once the files are there.
function(precompile TARGET HEADER)
    set(PCH ${TARGET}.pch)
    file(RELATIVE_PATH ROOT ${CMAKE_BINARY_DIR} ${CMAKE_SOURCE_DIR})
    separate_arguments(FLAGS UNIX_COMMAND "${CMAKE_CXX_FLAGS}")
    get_target_property(OPTIONS ${TARGET} COMPILE_OPTIONS)
    set(COMPILE ${CMAKE_CXX_COMPILER} -std=c++20 ${FLAGS} ${OPTIONS} -I${ROOT}/src -x c++-header ${ROOT}/${HEADER})
    if(TARGET ${TARGET}-code)
        list(APPEND COMPILE -fpch-codegen)
    endif()
    add_custom_command(OUTPUT ${PCH} DEPENDS ${ARGN} DEPFILE ${PCH}.d VERBATIM COMMENT "Precompiling ${HEADER}"
        COMMAND ${COMPILE} -E -dD | sha256sum > ${PCH}.sum
        COMMAND ${COMPILE} -fpch-instantiate-templates -Xclang -fno-pch-timestamp -MD -MF ${PCH}.d -o ${PCH})
    use_precompiled(${TARGET} ${TARGET})
endfunction()

# Compiles the inline functions of OWNER's header once, and not in every source that calls them: programs link OWNER-code.
# What was added first is compiled first, and this takes long: it stands in front of the sources that needn't wait for it.
function(add_precompiled_code OWNER)
    set(PCH ${CMAKE_BINARY_DIR}/${OWNER}.pch)
    add_library(${OWNER}-code OBJECT ${PCH})
    set_source_files_properties(${PCH} PROPERTIES GENERATED ON LANGUAGE CXX)
    target_compile_options(${OWNER}-code PRIVATE "SHELL:-x none" ${ARGN}
        -Wno-unused-command-line-argument -ffunction-sections -fdata-sections)
endfunction()
