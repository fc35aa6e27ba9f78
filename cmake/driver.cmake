# The driver's rooms, in their order. In framework/ and features/ the files that end in _core
# belong to the data half.

sources(blocks_files blocks/*.cpp)
sources(core_files core/*.cpp)
sources(printer_files printer/*.cpp)
sources(settings_files settings/*.cpp)
sources(printticket_files printticket/*.cpp)
sources(presets_files presets/*.cpp)
sources(feature_core_files framework/*_core.cpp features/*_core.cpp)

# Conversions reach the feature cores through a function that the catalogue defines, so the last
# three lean on one another.
room_library(core FILES ${blocks_files} ${core_files} LINKS platform_base)
room_library(printer FILES ${printer_files} LINKS core)
room_library(settings FILES ${settings_files} LINKS printer)
room_library(printticket FILES ${printticket_files} LINKS settings)
room_library(presets FILES ${presets_files} LINKS printticket)
room_library(feature_cores FILES ${feature_core_files} LINKS presets)
if(printticket_files AND feature_core_files)
    target_link_libraries(printticket PUBLIC feature_cores)
endif()
add_library(driver_data INTERFACE)
target_link_libraries(driver_data INTERFACE feature_cores presets printticket settings printer core)

sources(controls_files controls/*.cpp)
sources(framework_files framework/*.cpp)
list(FILTER framework_files EXCLUDE REGEX "_core\\.cpp$")
sources(preview_files preview/*.cpp)
sources(pages_files pages/*.cpp)
sources(features_files features/*.cpp)
list(FILTER features_files EXCLUDE REGEX "_core\\.cpp$")

room_library(controls FILES ${controls_files} LINKS driver_data platform_windows)
room_library(framework FILES ${framework_files} LINKS controls)
room_library(preview FILES ${preview_files} LINKS framework)
room_library(pages FILES ${pages_files} LINKS preview)
room_library(features FILES ${features_files} LINKS pages)
if(framework_files AND features_files)
    target_link_libraries(framework PUBLIC features)
endif()
add_library(driver_ui INTERFACE)
target_link_libraries(driver_ui INTERFACE features pages preview framework controls driver_data)

# The module itself. Its face is three functions; all else stays inside.
sources(entry_files entry/*.cpp)
if(entry_files)
    room_library(entry FILES ${entry_files} LINKS driver_ui)
    add_library(driver MODULE entry/module.cpp)
    target_link_libraries(driver PRIVATE entry)
    target_link_options(driver PRIVATE
        -Wl,--version-script=${PROJECT_SOURCE_DIR}/entry/exports.map)
    set_target_properties(driver PROPERTIES PREFIX "" OUTPUT_NAME tormixuc
        LINK_DEPENDS ${PROJECT_SOURCE_DIR}/entry/exports.map)
endif()
