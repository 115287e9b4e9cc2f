#include <fstream>
#include <iostream>

#include "Mesher.h"

/// clay PALETTE RECIPE MESH [SOLID]: makes one model, and beside it a ".d" file that tells the build what it was made
/// from. SOLID becomes the plain shape that things touch.
int main(int count, char** arguments) {
  if (count != 4 && count != 5) {
    std::cerr << "usage: clay PALETTE RECIPE MESH [SOLID]\n";
    return 2;
  }
  const std::string output = arguments[3];
  try {
    RecipeReader reader;
    reader.Read(arguments[1]);
    reader.Read(arguments[2]);
    const MeshData mesh = MakeMesh(reader.recipe);
    if (mesh.indices.empty()) throw RecipeError(std::string(arguments[2]) + ": nothing to see");
    std::ofstream(output, std::ios::binary) << mesh.ToBytes();
    if (count == 5) std::ofstream(arguments[4], std::ios::binary) << MakeSolid(reader.recipe).ToBytes();
    // Blanks part the names there, and a path from the root may have some.
    std::ofstream sources(output + ".d");
    sources << std::filesystem::relative(output).string() << ":";
    for (const std::filesystem::path& file : reader.files) sources << " " << std::filesystem::relative(file).string();
    sources << "\n";
  } catch (const RecipeError& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
