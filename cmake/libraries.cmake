# A layer is a folder. New files join their library without a change here.

# sources(VARIABLE PATTERNS...): the files that match, relative to the project. A pattern that finds
# none is an error: a renamed folder must not silently drop its code or its tests.
function(sources variable)
    set(all)
    foreach(pattern ${ARGN})
        file(GLOB_RECURSE found CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${pattern})
        if(NOT found)
            message(FATAL_ERROR "No file matches ${pattern}")
        endif()
        list(APPEND all ${found})
    endforeach()
    set(${variable} ${all} PARENT_SCOPE)
endfunction()

# layer_library(NAME FILES... LINKS TARGETS...): a static library.
function(layer_library name)
    cmake_parse_arguments(arg "" "" "FILES;LINKS" ${ARGN})
    add_library(${name} STATIC ${arg_FILES})
    target_include_directories(${name} PUBLIC ${PROJECT_SOURCE_DIR})
    target_link_libraries(${name} PUBLIC ${arg_LINKS})
endfunction()
