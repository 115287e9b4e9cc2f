#include <fstream>
#include <iostream>

#include "Mesher.h"

/// clay PALETTE RECIPE MESH: makes one model, and beside it a ".d" file that tells the build what it was made from.
int main(int count, char** arguments) {
  if (count != 4) {
    std::cerr << "usage: clay PALETTE RECIPE MESH\n";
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
    std::ofstream sources(output + ".d");
    sources << output << ":";
    for (const std::filesystem::path& file : reader.files) sources << " " << file.string();
    sources << "\n";
  } catch (const RecipeError& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
