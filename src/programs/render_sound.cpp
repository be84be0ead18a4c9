// render_sound RECIPE SOUND: renders a sound recipe into a file of the package.
#include "platform/sound/synthesis/recipe.h"

#include <exception>
#include <fstream>
#include <iostream>
#include <iterator>

// Reads the whole recipe into memory, renders it and writes the sound. Any failure on the way
// arrives as an exception, is printed after the recipe's name and gives exit code 1; wrong usage
// gives 2.
int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "usage: render_sound RECIPE SOUND\n";
    return 2;
  }
  try {
    std::ifstream file(arguments[1], std::ios::binary);
    if (!file) throw std::runtime_error("cannot be opened");
    // Read through stream iterators, so line breaks and blanks stay as they are.
    const std::string recipe{std::istreambuf_iterator<char>(file), {}};
    if (!platform::writeSound(arguments[2], platform::renderRecipe(recipe)))
      throw std::runtime_error(std::string("cannot write ") + arguments[2]);
  } catch (const std::exception& problem) {
    std::cerr << arguments[1] << ": " << problem.what() << "\n";
    return 1;
  }
}
