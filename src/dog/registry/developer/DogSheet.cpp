/*
 * Grows a grid of dogs, each from a request that depends on its index and the kind of show. Begin
 * asks for all of them; the callback in Grow stores and dresses each finished dog, and the last
 * one to arrive triggers Arrange, which scales and moves them into the camera's picture. Living
 * dogs are not arranged and stay where Wish put them. On the sheet of diets a dog may be replaced
 * several times before it counts as finished.
 */
#include "dog/registry/developer/DogSheet.h"

#include "core/developer/DebugUtil.h"
#include "dog/body/head/FaceController.h"
#include "dog/genome/developer/Pedigree.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/registry/developer/RandomGenome.h"
#include "dog/registry/roster/DogCreation.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/flat/Line.h"
#include "engine/physics/Collider.h"
#include "engine/text/TextLabel.h"

COMPONENT(DogSheet)

void DogSheet::Begin() {
  if (show == Show::Diets) {
    diets = DietSample::All();
    count = std::min(count, int(diets.size()));
  }
  // All slots must exist before the first request, as callbacks write to them by index and an
  // empty slot means that a dog is still awaited.
  dogs.resize(count);
  for (int index = 0; index < count; ++index) Grow(index, Wish(index));
}

/// A dog that has a diet before it makes way for what becomes of it.
void DogSheet::Grow(int index, DogRequest wish) {
  wish.callback = [this, index](Ref<Object> dog) {
    // Each pass uses up one life, so a sample with the lives {PURPLE_BODY, DEFAULT_COLORS} builds
    // three dogs and keeps the third. The genome is taken before the old dog is removed.
    if (show == Show::Diets && !diets[index].lives.empty()) {
      std::vector<GutFloraMutationEffect>& lives = diets[index].lives;
      DogRequest next = Wish(index);
      next.dogGene = DietSample::Raise(*dog->Get<MasterDogGene>(), lives.front());
      lives.erase(lives.begin());
      dog->Remove();
      return Grow(index, std::move(next));
    }
    dogs[index] = dog;
    Dress(*dog, index);
    if (!isAlive && std::ranges::all_of(dogs, [](const Ref<Object>& each) { return bool(each); })) Arrange();
  };
  DogCreation::Make(object->world, std::move(wish));
}

/// Every other ghost howls.
void DogSheet::EachFrame() {
  for (size_t i = 0; i < dogs.size(); i += 2)
    if (dogs[i]) dogs[i]->Get<DogLooks>()->RequestGhostlyColorShift(1);
}

// --- which dogs

bool DogSheet::IsEachDifferent() const {
  // Decides two things: whether the index goes into the random seed, and whether each dog gets a
  // scale of its own. With seed 1, dog 5 starts from 1005 if they differ, otherwise from 1000 like
  // all the others.
  return show == Show::Random || show == Show::Ghosts || show == Show::Crowds || show == Show::OldHeads;
}

DogRequest DogSheet::Wish(int index) const {
  constexpr float space = 5.5f;  // between living dogs
  const int row = index / columns;
  Random chance(uint64_t(seed * 1000 + (IsEachDifferent() ? index : 0)));
  DogRequest wish{.pos = Vector3{float(index % columns) - float(columns - 1) / 2, 0, float(row)} * space,
                  .rot = Quaternion::About({0, 1, 0}, heading),
                  .dogGene = RandomGenome(chance),
                  .customDogAge = DogAge::ADULT,
                  .isGhost = show == Show::Ghosts};
  if (show == Show::OldHeads) {  // by these letters they are known
    std::string& letters = wish.dogGene->domRecGene;
    // Each replacement is as long as what it replaces, so the later positions stay right.
    letters.replace(0, 5, "Aaaaa").replace(20, 5, "aaAAa").replace(30, 5, "aaAaa");
  }
  if (show == Show::Diets) {
    wish.dogGene = diets[index].puppy;
    wish.rot = Quaternion::About({0, 1, 0}, diets[index].heading.value_or(heading));
  }
  if (show == Show::Litters) {
    constexpr int generations[] = {1, 3, 6, 10}, litterSize = 5;
    const int column = index % columns;
    Pedigree line(uint64_t(seed * 1000 + column / litterSize));
    wish.dogGene = line.LitterOf(generations[row % std::size(generations)], litterSize)[column % litterSize];
  }
  if (show == Show::Ages) wish.customDogAge = DogAge(index + 1);
  wish.overrideLooks = [this, index](DogLooks& looks) { Choose(looks, index); };
  return wish;
}

// For Crowds, index 13 gets two heads and four tails, each tail at most a quarter of tailScaleMax.
// The shows of single parts first reset all shapes, so that dogs differ only in the part on
// display.
void DogSheet::Choose(DogLooks& looks, int index) const {
  if (show == Show::Crowds) {
    looks.chosenHeadCount = 1 + index % 4;
    looks.chosenTailNumber = 1 + index / 4;
    looks.chosenTailSize = std::min(looks.chosenTailSize, looks.tailScaleMax / float(looks.chosenTailNumber));
  }
  if (!ShowsPartsOfOneDog()) return;
  // The template's own shape, but for what is shown.
  looks.build = {};
  looks.chosenWingType = WingType::NO_WINGS;
  looks.chosenHornType = HornType::NO_HORNS;
  looks.chosenTailType = TailType::STIFF;
  looks.chosenNoseType = NoseType::TYPE_A;
  looks.chosenEarType = EarType::TYPE_B;
  looks.snoutTurn = looks.snoutLength = looks.snoutSize = looks.chosenHeadSize = looks.noseModA = looks.earModA = 0;
  looks.chosenTailSize = looks.chosenWingSize = looks.chosenHornSize = looks.earCurlLeft = looks.earCurlRight = 0;
  switch (show) {
    // Tails, wings and horns start at 1 and pass over the zero value of their enum; noses and ears
    // start at 0.
    case Show::Tails: looks.chosenTailType = TailType(index + 1); break;
    case Show::Wings: looks.chosenWingType = WingType(index + 1); break;
    case Show::Noses: looks.chosenNoseType = NoseType(index); break;
    case Show::Ears:  // as they are, then short, long, curled, and both
      looks.chosenEarType = EarType(index % 10);
      // Ten ear types in five variants, so the index must stay below 50. Index 23 is type 3 made
      // long, index 37 type 7 with curls only.
      looks.earModA = std::array{0.f, -0.7f, 1.4f, 0.f, 1.4f}[index / 10];
      looks.earCurlLeft = looks.earCurlRight = index / 10 > 2 ? 1.f : 0.f;
      break;
    case Show::Horns: looks.chosenHornType = HornType(index + 1); break;
    case Show::Legs: {
      looks.build.length = 0.75f;
      // Pairs are added in front and behind by turns, index + 1 in total: index 4 has three in
      // front and two behind. The front never has fewer, so it decides how thick legs may be.
      looks.build.front.pairs = (index + 2) / 2;
      looks.build.back.pairs = (index + 1) / 2;
      const float room = (1.75f - 0.6f) / float(looks.build.front.pairs);
      looks.build.front.girth = looks.build.back.girth = std::clamp(room / looks.legThickness - 1, -0.55f, 0.3f);
      break;
    }
    default: break;
  }
}

/// Parts in blue, collision helpers in red.
static void ShowColliders(Object& dog) {
  const auto Show = [](const Collider& collider, std::vector<Vector3> points, Color color) {
    const Ref<Line> wire = collider.object->Add<Line>();
    wire->points = std::move(points);
    // The points are relative to the collider's own object, so the wire keeps its place when
    // Arrange scales and moves the dog.
    wire->isInWorld = false;
    wire->startColor = wire->endColor = color;
    wire->startWidth = wire->endWidth = 0.02f;
  };
  for (const Ref<BoxCollider>& box : dog.GetAllBelow<BoxCollider>())
    Show(*box, DebugUtil::StrokeAlongEdges(box->Shape()), DebugUtil::blue);
  for (const Ref<BallCollider>& ball : dog.GetAllBelow<BallCollider>())
    Show(*ball, DebugUtil::StrokeAround(ball->Centre(), ball->Radius()), DebugUtil::blue);
  for (const Ref<CapsuleCollider>& bar : dog.GetAllBelow<CapsuleCollider>())
    Show(*bar, DebugUtil::StrokeAround(bar->Centre(), bar->Radius(), bar->HalfSpine()), DebugUtil::red);
}

void DogSheet::Dress(Object& dog, int index) const {
  const Ref<FaceController> face = dog.Get<FaceController>();
  if (ShowsPartsOfOneDog()) {
    face->UpdateFaceSetByIndex(0);
    face->UpdateMouthByIndex(1);
  }
  if (show == Show::Faces) {
    // Five faces for each set: index 12 is face 2 of set 2. This comes after the common face above
    // and overrides it.
    face->UpdateFaceSetByIndex(index / 5);
    face->RequestFace(Face(index % 5), -1, true);
  }
  // The last dog keeps the common mouth and shows it open.
  if (show == Show::Mouths) index + 1 < count ? face->UpdateMouthByIndex(index) : face->SetMouthOpen(true);

  if (showsColliders) ShowColliders(dog);
  if (showsHeadsOnly) {
    const std::vector<Ref<MeshRenderer>> head = dog.Get<DogLooks>()->faceHolder->GetAllBelow<MeshRenderer>();
    for (const Ref<MeshRenderer>& skin : dog.GetAllBelow<MeshRenderer>())
      skin->Enable(std::ranges::count(head, skin) && skin->object->name != "Neck");
  }
  // Unless the dogs are alive, physics must not move them, or they would leave the places that
  // Arrange gives them.
  for (const Ref<Body>& body : dog.GetAllBelow<Body>()) body->isKinematic = !isAlive;
}

// --- where they are

static Box SeenBounds(const Object& dog) {
  std::optional<Box> all;
  for (const Ref<MeshRenderer>& skin : dog.GetAllBelow<MeshRenderer>())
    if (const std::optional<Box> box = skin->Bounds()) all = all ? all->Around(*box) : box;
  return all.value_or(Box{});
}

/// Each stands at the foot of its cell. Different dogs fill theirs; one dog keeps one scale, so that it can be
/// compared.
void DogSheet::Arrange() const {
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  // Rounded up, so a last row that is not full still counts: 50 dogs in 8 columns need 7 rows.
  const int rows = (count + columns - 1) / columns;
  camera->size = 1.5f * float(rows);  // dogs stay near their own size: a head that is pulled metres away jumps back
  // Turns a place in the grid into a point in the world. Rows count from the top while the
  // viewport counts from the bottom; fractions reach into a cell.
  const auto At = [&](float column, float row) {
    return camera->ViewportToWorld({column / float(columns), 1 - row / float(rows), camera->far / 2});
  };
  const float width = (At(1, 0) - At(0, 0)).Length(), height = (At(0, 1) - At(0, 0)).Length();
  std::vector<float> fits;
  for (const Ref<Object>& dog : dogs) {
    const Vector3 size = SeenBounds(*dog).half * 2;
    fits.push_back(std::min(width / size.x, height / size.y));
  }
  if (!IsEachDifferent()) {
    std::vector<float> sorted = fits;  // the few largest may reach into the next cell
    std::ranges::sort(sorted);
    // A small fit belongs to a large dog. With 48 dogs the fourth smallest is used for all, so up
    // to three may stick out; below 16 dogs it is the smallest and all fit.
    std::ranges::fill(fits, sorted[count / 16]);
  }
  for (int i = 0; i < count; ++i) {
    Object& dog = *dogs[i];
    dog.SetLocalScale(dog.LocalPose().scale * fits[i] * 0.92f);
    // Measured again, because scaling also shifts the box relative to the dog's position. The
    // middle of its underside then goes to the foot of the cell.
    const Box seen = SeenBounds(dog);
    const int row = i / columns;
    const Vector3 foot = At(float(i % columns) + 0.5f, float(row) + 0.94f);
    dog.SetPosition(dog.Position() + foot - Vector3{seen.centre.x, seen.Low().y, seen.centre.z});
    if (show == Show::Diets) AddCaption(diets[i].caption, At(float(i % columns) + 0.5f, float(row) + 0.08f));
  }
}

// The label is an object of its own, not part of the dog, so the dog's scale does not change its
// size.
void DogSheet::AddCaption(const std::string& text, Vector3 place) const {
  const Ref<TextLabel> label = object->world.Make("Caption")->Add<TextLabel>();
  label->object->SetPosition(place);
  label->text = text;
  label->size = 0.28f;
  label->color = {0.2f, 0.15f, 0.15f, 1};
}
