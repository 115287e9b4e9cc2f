// make_icons RESOURCES: photographs every model but the dog's parts, and makes a sticker of each that has changed.
// Models/Icons/Paw.mesh becomes Icons/Paw.png, Models/Food/Apple.mesh becomes Icons/Food/Apple.png.
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/flat/Sticker.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/input/Window.h"
#include "engine/scene/Scene.h"

namespace files = std::filesystem;

/// What the photo shows, in the middle of the clear margin that a sticker needs. It is square unless the thing is long.
static Picture Framed(const Picture& photo, bool mayBeLong) {
  int left = photo.width, right = 0, low = photo.height, high = 0;
  for (int y = 0; y < photo.height; ++y)
    for (int x = 0; x < photo.width; ++x) {
      if (photo.At(x, y).a == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      low = std::min(low, y);
      high = std::max(high, y + 1);
    }
  if (left >= right) return {};
  const int longest = std::max(right - left, high - low), margin = longest / 5;
  Picture framed(longest + margin, (mayBeLong ? high - low : longest) + margin);
  const int offsetX = (framed.width - right - left) / 2, offsetY = (framed.height - high - low) / 2 + margin / 12;
  for (int y = low; y < high; ++y)
    for (int x = left; x < right; ++x) framed.At(x + offsetX, y + offsetY) = photo.At(x, y);
  return framed;
}

static Picture IconOf(World& world, const std::string& model) {
  const Ref<Object> subject = world.Make("Subject");
  const Finally tidy([&] { subject->RemoveNow(); });
  const Ref<MeshRenderer> look = subject->Add<MeshRenderer>();
  look->mesh = Mesh::Load("Models/" + model);
  const bool isSign = model.starts_with("Icons/");
  const Vector3 half = look->Bounds().value_or(Box()).half;
  const bool isLong = isSign && !model.starts_with("Icons/Flora/") &&
                      half.x > 1.9f * half.y;  // the logo and the like, which are shown large
  const Vector3 direction = isLong   ? Vector3{0, -0.1f, 1}
                            : isSign ? Vector3{0.18f, -0.16f, 1}
                                     : Vector3{0.4f, -0.45f, 1};
  const Picture photo = world.Get<Drawing>().Portray(*subject, isLong ? 2400 : 800, isLong ? 1400 : 800, direction);
  return MakeSticker(Framed(photo, isLong));
}

/// Makes every model's icon whose turn it is among `shares`.
static bool MakeShare(const files::path& resources, int share, int shares) {
  const files::path models = resources / "Models", icons = resources / "Icons";
  const Window window({.width = 16, .height = 16, .isInMemory = true});
  World world;
  int turn = 0;
  for (const files::directory_entry& entry : files::recursive_directory_iterator(models)) {
    const std::string model = entry.path().lexically_relative(models).replace_extension().string();
    if (entry.path().extension() != ".mesh" || model.starts_with("Dog/")) continue;
    if (turn++ % shares != share) continue;
    const files::path file = icons / (model.substr(model.starts_with("Icons/") ? 6 : 0) + ".png");
    if (files::exists(file) && files::last_write_time(file) > entry.last_write_time()) continue;
    files::create_directories(file.parent_path());
    const Picture icon = IconOf(world, model);
    if (icon.pixels.empty() || !icon.WritePng(file)) {
      Log::Error("The icon of " + model + " could not be made.");
      return false;
    }
  }
  return true;
}

/// The build ends with this and has nothing else to do by then, so each core gets a process of its own.
int main(int count, char** words) {
  if (count != 2) return 2;
  const int shares = std::max(int(std::thread::hardware_concurrency()), 1);
  for (int share = 1; share < shares; ++share)
    if (fork() == 0) return !MakeShare(words[1], share, shares);
  bool isWell = MakeShare(words[1], 0, shares);
  for (int status; wait(&status) > 0;) isWell &= status == 0;
  return !isWell;
}
