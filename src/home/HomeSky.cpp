#include "engine/drawing/Drawing.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/scene/Scene.h"

/// The light of the home, and the sky that its rooms hang in. Clouds drift on a ring around everything that can be
/// built and in a sea below it, so that none ever passes through a room.
class HomeSky : public Component {
 public:
  void Created() override {
    outerLight = std::exchange(object->world.Get<Drawing>().light, light);
    Random random(7);  // the same sky in every game
    const Vector3 up{0, 1, 0};
    for (int i = 0; i < cloudCount && !clouds.empty(); ++i) {
      const bool isBelow = i % 3 == 0;
      const Quaternion around = Quaternion::About(up, (float(i) + random.Between(0, 1)) * 360 / float(cloudCount));
      const float distance = isBelow ? random.Between(30, 190) : random.Between(190, 270);
      const float height = isBelow ? random.Between(-150, -115) : random.Between(-110, 75);
      const float size = random.Between(9, 17);
      const auto cloud = object->world.Make("Cloud", object)->Add<MeshRenderer>();
      cloud->object->SetLocalPose({around * Vector3{0, height, distance}, around, {size, size, size}});
      cloud->mesh = clouds[size_t(i) % clouds.size()];
      cloud->materials = {material};
      cloud->castsShadows = cloud->showsShadows = false;
    }
  }

  void EachFrame() override {
    object->SetLocalRotation(Quaternion::About({0, 1, 0}, float(std::fmod(object->world.clock.sceneNow * drift, 360))));
  }

  void Removed() override { object->world.Get<Drawing>().light = outerLight; }

 private:
  Light light, outerLight;
  std::vector<std::shared_ptr<Mesh>> clouds;
  std::shared_ptr<Material> material;
  int cloudCount = 50;
  float drift = 0.15f;  // degrees a second
  FIELDS(light, clouds, material, cloudCount, drift)
};
COMPONENT(HomeSky)
