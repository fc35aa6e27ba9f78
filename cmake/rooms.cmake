# A room is a folder. New files join their library without a change here.

# sources(VARIABLE PATTERNS...): the files of a room, relative to the project.
function(sources variable)
    set(patterns ${ARGN})
    list(TRANSFORM patterns PREPEND ${PROJECT_SOURCE_DIR}/)
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${patterns})
    set(${variable} ${found} PARENT_SCOPE)
endfunction()

# room_library(NAME FILES... LINKS TARGETS...): a static library, or only its links while the room
# has no source file.
function(room_library name)
    cmake_parse_arguments(arg "" "" "FILES;LINKS" ${ARGN})
    if(arg_FILES)
        add_library(${name} STATIC ${arg_FILES})
        target_include_directories(${name} PUBLIC ${PROJECT_SOURCE_DIR})
        target_link_libraries(${name} PUBLIC ${arg_LINKS})
    else()
        add_library(${name} INTERFACE)
        target_include_directories(${name} INTERFACE ${PROJECT_SOURCE_DIR})
        target_link_libraries(${name} INTERFACE ${arg_LINKS})
    endif()
endfunction()
