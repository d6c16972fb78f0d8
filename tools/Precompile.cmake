# Precompiled headers that go together with the compiler cache, also across checkouts.
#
# A precompiled header holds the full paths of its checkout, so it is never cached itself, and the cache must
# not judge a source by its bytes. It is judged by a sum of the text that it was made from.

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
        CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

# Lets the sources of a target begin with the header that was precompiled for OWNER.
function(use_precompiled TARGET OWNER)
    target_compile_options(${TARGET} PRIVATE "SHELL:-include-pch ${OWNER}.pch")
    get_target_property(SOURCES ${TARGET} SOURCES)
    list(FILTER SOURCES INCLUDE REGEX "\\.cpp$")
    set_source_files_properties(${SOURCES} PROPERTIES OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/${OWNER}.pch)
endfunction()

# With WITH_CODE the header's inline functions are compiled once too, and not in every source that calls them.
# They are then in the file TARGET.pch.o, which programs must link.
function(precompile TARGET HEADER)
    set(PCH ${TARGET}.pch)
    file(RELATIVE_PATH ROOT ${CMAKE_BINARY_DIR} ${CMAKE_SOURCE_DIR})
    separate_arguments(FLAGS UNIX_COMMAND "${CMAKE_CXX_FLAGS}")
    get_target_property(OPTIONS ${TARGET} COMPILE_OPTIONS)
    set(COMPILER ${CMAKE_CXX_COMPILER} -std=c++20 ${FLAGS} ${OPTIONS})
    set(COMPILE ${COMPILER} -I${ROOT}/src -x c++-header ${ROOT}/${HEADER})
    if(WITH_CODE IN_LIST ARGN)
        list(APPEND COMPILE -fpch-codegen)
        add_custom_command(OUTPUT ${PCH}.o DEPENDS ${CMAKE_BINARY_DIR}/${PCH} VERBATIM
            COMMENT "Compiling the code of ${HEADER}"
            COMMAND ${COMPILER} -Wno-unused-command-line-argument -ffunction-sections -fdata-sections -c ${PCH} -o ${PCH}.o)
        # Made before the target's own objects: at the end, all cores but one would wait for it.
        add_custom_target(${TARGET}-code DEPENDS ${CMAKE_BINARY_DIR}/${PCH}.o)
        add_dependencies(${TARGET} ${TARGET}-code)
    endif()
    add_custom_command(OUTPUT ${PCH} DEPFILE ${PCH}.d VERBATIM COMMENT "Precompiling ${HEADER}"
        COMMAND ${COMPILE} -E -dD | sha256sum > ${PCH}.sum
        COMMAND ${COMPILE} -fpch-instantiate-templates -Xclang -fno-pch-timestamp -MD -MF ${PCH}.d -o ${PCH})
    use_precompiled(${TARGET} ${TARGET})
endfunction()
