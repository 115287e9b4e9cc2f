#pragma once
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"

/// Sits on one object of each scene and sets it up: makes the registry, puts all services into their slots, then loads
/// the game.
class SceneCreator : public Component {
 public:
  void Created() override;

 private:
  void CreatePersistentObjects();
  Ref<Object> Copy(const Template& recipe, Ref<Object> holder);
  void CreateAll(const std::vector<Template>& recipes);
  static void Register(Ref<Object> copy);

  bool loadPenData = true;  // the saved objects of the home
  bool mainMenuScreen = false;
  Template saveFileHolder;  // tells which game is played; lives on from scene to scene
  Template objectRegistration;
  std::vector<Template> startupObjs, GUIStartupObjs;
  std::vector<Template> persistentObjs;  // made in the first scene, for all
  bool createStandardGUI = true;         // without it nothing is loaded either
  Template sceneManager;
  std::vector<Template> customSceneObjects;
  FIELDS(loadPenData, mainMenuScreen, saveFileHolder, objectRegistration, startupObjs, GUIStartupObjs, persistentObjs,
         createStandardGUI, sceneManager, customSceneObjects)

  Ref<Object> holderObj, persistentHolder;
};
