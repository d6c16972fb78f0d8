# Neighbouring sources compiled as one, where a preset says TOGETHER. They include the same headers and write the same
# templates: done once, the whole game compiles in a quarter of the time.
#
# A group is named after its first source, in a folder `together` of the build. It ends with its floor, when it is full, and
# where a folder ends once it is half full, so that a new source shifts few others.

option(TOGETHER "Compile neighbouring sources as one" OFF)

# Puts groups of at most MOST sources in place of those in LIST. What lies in no folder of its own stays as it is.
function(together LIST MOST)
    if(NOT TOGETHER)
        return()
    endif()
    set(SOURCES ${${LIST}})
    list(SORT SOURCES)
    math(EXPR HALF "${MOST} / 2")
    set(COUNT 0)
    set(FLOOR_BEFORE "")
    set(FOLDER_BEFORE "")
    set(GROUPS "")
    foreach(SOURCE IN LISTS SOURCES)
        file(RELATIVE_PATH PLACE ${CMAKE_SOURCE_DIR} ${SOURCE})
        if(NOT PLACE MATCHES "^([^/]+/[^/]+)/")  # src/engine, tests/stories
            list(APPEND GROUPS ${SOURCE})
            continue()
        endif()
        set(FLOOR ${CMAKE_MATCH_1})
        get_filename_component(FOLDER ${PLACE} DIRECTORY)
        if(NOT FLOOR STREQUAL FLOOR_BEFORE OR COUNT EQUAL MOST OR
                (COUNT GREATER_EQUAL HALF AND NOT FOLDER STREQUAL FOLDER_BEFORE))
            set(GROUP ${CMAKE_BINARY_DIR}/together/${PLACE})
            list(APPEND GROUPS ${GROUP})
            set(TEXT_${GROUP} "")
            set(COUNT 0)
        endif()
        string(REGEX REPLACE "^[^/]+/(.*)" "\\1" INCLUDED ${PLACE})  # the compiler's cache must see no full path
        string(APPEND TEXT_${GROUP} "#include \"${INCLUDED}\"\n")
        math(EXPR COUNT "${COUNT} + 1")
        set(FLOOR_BEFORE ${FLOOR})
        set(FOLDER_BEFORE ${FOLDER})
    endforeach()
    foreach(GROUP IN LISTS GROUPS)
        if(DEFINED TEXT_${GROUP})
            file(CONFIGURE OUTPUT ${GROUP} CONTENT "${TEXT_${GROUP}}" @ONLY)  # written only when it has changed
        endif()
    endforeach()
    set(${LIST} ${GROUPS} PARENT_SCOPE)
endfunction()
