/*
 * Shows meshes with plain materials and checks single pixels, bounds and log entries. Paint makes
 * an unlit material, whose colour comes out exactly, and Show puts a mesh with its materials into
 * the world. The tests cover bones, parts, own and shared materials, transparency, shadows,
 * templates, custom shaders and broken files, as well as drawing far from the origin. Many read a
 * pixel, change one setting and read again, so the order of their lines matters.
 */
#include "engine/drawing/meshes/MeshRenderer.h"

#include "engine/drawing/Studio.h"
#include "engine/drawing/meshes/Shapes.h"

class MeshRendererTest : public Studio {
 protected:
  static std::shared_ptr<Material> Paint(Color color) {
    const auto material = std::make_shared<Material>();
    material->color = color;
    material->isLit = false;
    return material;
  }
  Ref<MeshRenderer> Show(MeshData data, std::vector<std::shared_ptr<Material>> materials, Vector3 at = {}) {
    const Ref<MeshRenderer> renderer = world.Make("Thing")->Add<MeshRenderer>();
    renderer->mesh = std::make_shared<Mesh>(std::move(data));
    renderer->materials = std::move(materials);
    renderer->object->SetPosition(at);
    return renderer;
  }
};

TEST_F(MeshRendererTest, SkinFollowsTheObjectsNamedLikeItsBones) {
  MeshData data = Shapes::RoundBox({1, 1, 0.1f}, 0);
  data.bones = {{"Left", {-1, 0, 0}, {0, 0, 0}}, {"Right", {1, 0, 0}, {0, 0, 0}}};
  // The comparison gives 0 or 1, the index of the bone: the left half follows Left and the right
  // half Right.
  for (MeshData::Vertex& vertex : data.vertices) vertex.bone[0] = vertex.position.x > 0;
  const Ref<MeshRenderer> renderer = Show(data, {Paint({1, 0, 0, 1})});
  EXPECT_EQ(ColorAt({0.9f, 0, 0}), red);  // without such objects it stays together

  const Ref<Object> left = world.Make("Left", renderer->object), right = world.Make("Right", renderer->object);
  left->SetLocalPosition({-1, 0, 0});
  // Turned by 90 degrees, the right edge lies level. Its corner {1, -1} is {0, -1} from the bone,
  // turns to {1, 0} and ends at {3, 1.5}; the upper corner ends at {1, 1.5}.
  right->SetWorldPose({{2, 1.5f, 0}, Quaternion::About({0, 0, 1}, 90), {1, 1, 1}});
  // The mesh has been drawn without bones before, so the new objects have to be looked up by name.
  renderer->FindBones();
  EXPECT_EQ(ColorAt({1.9f, 1.3f, 0}), red);  // what was its right edge now lies on top
  EXPECT_EQ(ColorAt({1.5f, -0.5f, 0}), black);
  EXPECT_EQ(ColorAt({-0.9f, -0.8f, 0}), red);
  EXPECT_TRUE(renderer->Bounds()->Contains({2.9f, 1.5f, 0}));
  Random random;
  // Points on the skin must follow the bones as the bounds do.
  for (int i = 0; i < 50; ++i) EXPECT_TRUE(renderer->Bounds()->Contains(renderer->RandomSkinPoint(random).position));
  right->SetPosition({20, 0, 0});
  EXPECT_TRUE(renderer->Bounds()->Contains({20.9f, 0, 0}));
  // The right edge is now 4 m from its bone, which the turn makes 4 m upwards. The bounds must
  // take in the edited vertices and reach y = 4.
  for (MeshData::Vertex& vertex : renderer->mesh->Edit().vertices) vertex.position.x *= 5;
  EXPECT_TRUE(renderer->Bounds()->Contains({20.9f, 3.9f, 0}));
}

TEST_F(MeshRendererTest, LabelsLieOverTheSkin) {
  MeshData data = Shapes::RoundBox({1, 1, 1}, 0);
  const uint32_t count = uint32_t(data.indices.size());
  const std::vector<uint32_t> skin = data.indices;
  // The same triangles twice: the first part wears the skin, and the second lies exactly on it and
  // wears the label.
  data.indices.insert(data.indices.end(), skin.begin(), skin.end());
  data.parts = {{0, count}, {count, count}};
  Picture picture(2, 1, {0, 255, 0, 255});
  // The right half of the label is clear, so the skin shows there.
  picture.At(1, 0) = {0, 0, 0, 0};
  const auto label = Paint({});
  label->texture = std::make_shared<Texture>(picture, Texture::Filter::Points);
  const Ref<MeshRenderer> renderer = Show(data, {Paint({1, 0, 0, 1}), label});
  EXPECT_EQ(ColorAt({-0.5f, 0, 0}), green);
  EXPECT_EQ(ColorAt({0.5f, 0, 0}), red);
  // Shifts the texture by half its width, so the green and the clear half change places.
  renderer->offset = Vector2{0.5f, 0};  // this renderer's own, not the material's
  EXPECT_EQ(ColorAt({-0.5f, 0, 0}), red);
  renderer->materials.pop_back();
  // With the shift the label's green would be here, so red shows that the label has gone with its
  // material.
  EXPECT_EQ(ColorAt({0.5f, 0, 0}), red);
}

TEST_F(MeshRendererTest, OwnMaterialsAreCopiesAndOthersShared) {
  const auto shared = Paint({1, 0, 0, 1});
  const Ref<MeshRenderer> left = Show(Shapes::Ball(1), {shared}, {-2, 0, 0});
  Show(Shapes::Ball(1), {shared}, {2, 0, 0});
  // Keeps the list as it was, since Own puts a copy in place of the shared material.
  const auto before = left->materials;
  left->Own().color = {0, 1, 0, 1};
  // The copy is made once, and later calls return the same one, so changes to it add up.
  EXPECT_EQ(&left->Own(), &left->Own());
  EXPECT_EQ(ColorAt({-2, 0, 0}), green);
  EXPECT_EQ(ColorAt({2, 0, 0}), red);
  // With the old list back, both balls wear the shared material again and follow its changes.
  left->materials = before;
  shared->color = {0, 0, 1, 1};
  EXPECT_EQ(ColorAt({-2, 0, 0}), blue);
  EXPECT_EQ(ColorAt({2, 0, 0}), blue);
}

TEST_F(MeshRendererTest, SolidThingsHideWhatIsBehindAndOneSeesThroughOthers) {
  camera->isOrthographic = false;
  Show(Shapes::Ball(1), {Paint({1, 0, 0, 1})}, {0, 0, 3});
  const Ref<MeshRenderer> front = Show(Shapes::Ball(1), {Paint({0, 1, 0, 1})}, {0, 0, -3});
  EXPECT_EQ(ColorAt({}), green);
  front->Own().color.a = 0.5f;
  // Half green over full red.
  EXPECT_THAT(ColorAt({}), Like(Pixel{128, 128, 0, 255}));
  // Now behind the solid ball, which must hide it although see-through things are blended in.
  front->object->SetPosition({0, 0, 6});
  EXPECT_EQ(ColorAt({}), red);
  front->object->SetWorldPose({{0, 0, -3}, {}, {-1, 1, 1}});  // mirrored things still show their outside
  front->Own().color.a = 1;
  EXPECT_EQ(ColorAt({}), green);
}

TEST_F(MeshRendererTest, SeeThroughPartsOfOneThingCanLookLikeOneSkin) {
  const Ref<MeshRenderer> skin = Show(Shapes::Ball(1), {Paint({0, 1, 0, 0.5f})}, {0, 0, 0});
  const Ref<MeshRenderer> inner = Show(Shapes::Ball(0.5f), {Paint({1, 0, 0, 0.5f})}, {0, 0, 0.2f});
  skin->Own().hidesInside = inner->Own().hidesInside = true;
  // While they are separate, the inner ball gives red 128 and the skin halves it to 64.
  EXPECT_THAT(ColorAt({}), Like(Pixel{64, 128, 0, 255})) << "other things show through";
  inner->object->AttachTo(skin->object);
  // As part of the same object tree the inner ball no longer shows through, and the skin's own
  // green remains.
  EXPECT_THAT(ColorAt({}), Like(Pixel{0, 128, 0, 255}));
}

TEST_F(MeshRendererTest, TheSameEverywhere) {
  // A lit, bent, textured thing looks the same ten thousand metres away.
  const Ref<MeshRenderer> renderer = Show(Shapes::RoundBox({1, 0.7f, 0.4f}, 0.3f), {});
  renderer->object->SetRotation(Quaternion::FromAngles({30, 40, 10}));
  Drawing& drawing = world.Get<Drawing>();
  world.Tick(0.02f);
  const Picture here = drawing.ScreenPicture();
  // At this distance neighbouring floats are about 1 mm apart, so positions worked out carelessly
  // would make edges and light jitter.
  const Vector3 farAway{8850, -8850, 9850};
  renderer->object->SetPosition(farAway);
  // Moves along with the thing, so the view itself is unchanged.
  camera->object->SetPosition(farAway + Vector3{0, 0, -10});
  world.Tick(0.02f);
  const Picture there = drawing.ScreenPicture();
  int changed = 0;
  // Differences of up to 3 count as equal, and at most four pixels may differ by more.
  for (size_t i = 0; i < here.pixels.size(); ++i) changed += std::abs(here.pixels[i].r - there.pixels[i].r) > 3;
  EXPECT_LE(changed, 4);
  // Two black pictures would also be equal, so this makes sure that something was drawn.
  EXPECT_NE(here.At(40, 30), black);
}

TEST_F(MeshRendererTest, ShadowsFallOnWhatShowsThem) {
  Drawing& drawing = world.Get<Drawing>();
  drawing.quality = Quality::Medium;
  // The light stands straight above, so a shadow falls right below what casts it.
  drawing.light.towards = {0, 1, 0};
  camera->object->SetWorldPose({{0, 10, 0}, Quaternion::FromAngles({90, 0, 0}), {1, 1, 1}});  // from above
  const Ref<MeshRenderer> floor = Show(Shapes::RoundBox({8, 0.1f, 8}, 0), {});
  floor->castsShadows = false;
  floor->Own().color = {0.4f, 0.4f, 0.4f, 1};
  Show(Shapes::RoundBox({0.1f, 0.1f, 0.1f}, 0), {}, {-3.5f, 0.2f, 2.5f});
  // Taken before anything stands above this place, to compare with the shadow and with its
  // absence.
  const Pixel open = ColorAt({2.5f, 0, 0});
  // At a height of 12 m it is above the camera at 10 m and looking down. It is not in the picture,
  // but its shadow must be.
  Show(Shapes::RoundBox({1, 0.1f, 1}, 0), {}, {2.5f, 12, 0});  // behind the camera
  EXPECT_LT(ColorAt({2.5f, 0, 0}).r, open.r - 20);
  floor->showsShadows = false;
  EXPECT_THAT(ColorAt({2.5f, 0, 0}), Like(open));
}

TEST_F(MeshRendererTest, TemplatesNameOrDescribeWhatItWears) {
  const Template recipe("tests/Buoy");
  const Ref<MeshRenderer> buoy = world.Make(recipe)->Get<MeshRenderer>();
  EXPECT_EQ(ColorAt({}), red);
  EXPECT_EQ(buoy->mesh->Path(), "shapes/Ball");
  buoy->Own().color = {0, 0, 1, 1};
  // Taken while the object still exists, with its changed colour.
  const Template present = Template::Of(*buoy->object);
  // Gone at once, so the blue seen below can come from the copy alone.
  buoy->object->RemoveNow();
  world.Make(present);
  EXPECT_EQ(ColorAt({}), blue);
}

TEST_F(MeshRendererTest, ShadersOfTheGamesOwnPaintTheSurface) {
  const auto material = Paint({1, 0, 0, 1});
  material->shader = "tests/Cells";
  // On a box 4 m by 2 m each of the 4 by 2 cells covers 1 m, so cell {3, 1} is centred at {1.5,
  // 0.5}.
  Picture cells(4, 2, {0, 0, 0, 255});
  cells.At(3, 1) = {255, 255, 255, 255};
  const auto texture = std::make_shared<Texture>(cells, Texture::Filter::Points);
  material->Set("cells", texture);
  material->Set("mark", Color{0, 1, 0, 1});
  Show(Shapes::RoundBox({2, 1, 0.1f}, 0), {material});
  EXPECT_EQ(ColorAt({1.5f, 0.5f, 0}), green);
  EXPECT_EQ(ColorAt({-1.5f, 0.5f, 0}), red);
  // Changes the texture in place: the material keeps it and must show the new pixels.
  texture->Edit().At(0, 1) = {255, 255, 255, 255};  // as the game does each frame
  material->Set("mark", Color{0, 0, 1, 1});
  EXPECT_EQ(ColorAt({-1.5f, 0.5f, 0}), blue);

  Log::Clear();
  Log::isPrinted = false;
  material->shader = "tests/Faulty";
  // With a shader that cannot be used, the surface falls back to the material's plain colour, and
  // the log names the file.
  EXPECT_EQ(ColorAt({1.5f, 0.5f, 0}), red);
  Log::isPrinted = true;
  EXPECT_TRUE(Log::Has("tests/Faulty.glsl"));
}

TEST_F(MeshRendererTest, MissingAndDamagedFilesHaveStandIns) {
  Log::Clear();
  Log::isPrinted = false;
  // A load that fails still returns something that can be drawn, so callers get no empty mesh, and
  // the log tells what was wrong.
  EXPECT_GT(Mesh::Load("tests/NoSuchMesh")->Data().indices.size(), 0u);
  EXPECT_GT(Mesh::Load("tests/Damaged")->Data().indices.size(), 0u);
  EXPECT_GT(Texture::Load("tests/Damaged")->Width(), 0);
  EXPECT_GT(Material::Load("tests/NoSuchMaterial")->color.r, 0);
  Log::isPrinted = true;
  for (const char* words : {"tests/NoSuchMesh.mesh: there is no such file.", "tests/Damaged.mesh: this is not a mesh",
                            "tests/Damaged.png: this is not a picture", "tests/NoSuchMaterial.json"})
    EXPECT_TRUE(Log::Has(words)) << words;
}
