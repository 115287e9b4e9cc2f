#include <fstream>
#include <iostream>

#include "Mesher.h"

static void Write(const std::string& path, const std::string& bytes) {
  std::ofstream file(path, std::ios::binary);
  file << bytes;
  file.close();
  if (!file) throw RecipeError("cannot write " + path);  // the disk is full
}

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
    Write(output, mesh.ToBytes());
    if (count == 5) Write(arguments[4], MakeSolid(reader.recipe).ToBytes());
    // Blanks part the names there, and a path from the root may have some.
    std::string sources = std::filesystem::relative(output).string() + ":";
    for (const std::filesystem::path& file : reader.files) sources += " " + std::filesystem::relative(file).string();
    Write(output + ".d", sources + "\n");
  } catch (const RecipeError& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
