#pragma once
#include "engine/scene/Object.h"

class Material;
struct GutFloraResource;
struct InventoryItem;

/// Settings for whole trees of objects, and questions about them. An object's tree is the object and all below it.
struct ObjectUtil {
  /// Its name and kind, for the log.
  static std::string Describe(const Ref<Object>& obj);

  static void SetAllColliders(Ref<Object> obj, bool enabledVal);
  static void SetAllLayers(Ref<Object> obj, int newLayer);
  static void SetAllTags(Ref<Object> obj, const std::string& newTag);
  static void SetAllMaterials(Ref<Object> obj, const std::shared_ptr<Material>& newMat);
  template <class T>
  static void RemoveAllComponents(Ref<Object> obj) {
    for (const Ref<T>& component : obj->GetAllBelow<T>(Include::All)) component->Remove();
  }
  template <class T>
  static void SetAllComponents(Ref<Object> obj, bool enabledVal) {
    for (const Ref<T>& component : obj->GetAllBelow<T>(Include::All)) component->Enable(enabledVal);
  }

  /// The middle of its box, or its position when nothing on it can be touched.
  static Vector3 GetObjCenter(Ref<Object> obj);
  static Vector3 GetCentroid(const std::vector<Ref<Object>>& objs);
  /// The floor below a point, at most 100 m down.
  static std::optional<Vector3> GetStageHitpoint(World& world, Vector3 startPos);

  /// How hard it is to move, where 1 stands for 12 kg. Tuned with its own body counted twice; a dog counts half.
  static float GetMassMultiplierForObject(Ref<Object> obj);

  /// Puts it elsewhere. What ties it to the world comes along: a cocoon's string, a planted foot, a picture's nail.
  static void MoveTo(Object& obj, const Pose& place);

  /// Stops all its bodies and gives them over to physics or takes them out of it.
  static void AllowPhysics(Ref<Object> obj, bool val);

  /// By what dogs remember it: its kind, then which dog it is or what item.
  static std::vector<std::string> GetAllPropertiesForObject(Ref<Object> obj);

  /// Turns it into food that is like an item of the catalogue. `bones` is what remains of it.
  static void ConvertObjectToFood(Ref<Object> obj, const InventoryItem& item, Color associatedColor, bool canSaveLoad,
                                  const InventoryItem* bones,
                                  const std::vector<const GutFloraResource*>& additionalFlora = {},
                                  const std::vector<const GutFloraResource*>& additionalFloraBoosted = {});
};
