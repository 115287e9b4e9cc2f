# Icons are photographs of the models, taken by the game's own renderer.
add_executable(make_icons art/icons/MakeIcons.cpp)
target_link_libraries(make_icons PRIVATE game)
get_directory_property(meshes DIRECTORY art/models DEFINITION meshes)
add_custom_command(OUTPUT icons.made DEPENDS ${meshes}
  COMMAND make_icons ${MADE_DATA}
  COMMAND ${CMAKE_COMMAND} -E touch icons.made
  COMMENT "Icons" VERBATIM)
add_custom_target(icons ALL DEPENDS icons.made)
add_dependencies(icons models)
add_dependencies(dogs icons)
