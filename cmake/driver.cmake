# The driver's layers, in their order. In framework/ and features/ the files that end in _core
# belong to the data half.

sources(core_files blocks/*.cpp core/*.cpp)
sources(printer_files printer/*.cpp)
sources(settings_files settings/*.cpp)
layer_library(core FILES ${core_files} LINKS platform_base)
layer_library(printer FILES ${printer_files} LINKS core)
layer_library(settings FILES ${settings_files} LINKS printer)

# Tickets and presets reach the feature cores through a function that the catalogue defines, so they
# are one library with them.
sources(data_files printticket/*.cpp presets/*.cpp framework/*_core.cpp features/*_core.cpp)
layer_library(driver_data FILES ${data_files} LINKS settings)

sources(controls_files controls/*.cpp)
layer_library(controls FILES ${controls_files} LINKS driver_data platform_windows)

# Pages make their features through the catalogue in the same way.
sources(ui_files framework/*.cpp preview/*.cpp pages/*.cpp features/*.cpp)
list(FILTER ui_files EXCLUDE REGEX "_core\\.cpp$")
layer_library(driver_ui FILES ${ui_files} LINKS controls)

# The module itself. Its face is three functions; all else stays inside.
sources(entry_files entry/*.cpp)
layer_library(entry FILES ${entry_files} LINKS driver_ui)
add_library(driver MODULE entry/module.cpp)
target_link_libraries(driver PRIVATE entry)
target_link_options(driver PRIVATE -Wl,--version-script=${PROJECT_SOURCE_DIR}/entry/exports.map)
set_target_properties(driver PROPERTIES PREFIX "" OUTPUT_NAME tormixuc
    LINK_DEPENDS ${PROJECT_SOURCE_DIR}/entry/exports.map)
