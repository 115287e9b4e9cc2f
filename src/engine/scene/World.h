#pragma once
#include "engine/base/Random.h"
#include "engine/scene/Object.h"
#include "engine/scene/Service.h"
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

/// Time as the game sees it, in seconds.
struct Clock {
  float step = 0.02f;  // of one physics step
  float scale = 1;     // game seconds per real second, 0 to 100
  float frame = 0;     // of this frame, scaled
  float realFrame = 0;
  double now = 0;  // since the start, scaled
  double realNow = 0;
  double steps = 0;     // time that physics has played, up to `now`
  double sceneNow = 0;  // since the scene was loaded, scaled
  uint64_t frameNumber = 0;
  uint64_t stepNumber = 0;

  float frameRate = 60;          // frames a second that the loop aims at
  bool runsInBackground = true;  // time goes on while the player uses another window

  /// Whether another physics step belongs to this frame.
  bool IsStepDue() const { return now - steps > step - 1e-5; }

  /// How far this frame's moment is past the last physics step, as a share of the next one. For smooth drawing.
  float BetweenSteps() const { return std::clamp(float((now - steps) / step), 0.f, 1.f); }
};

/// Why objects are being removed: one by one as the game goes on, or all because something ends.
enum class Ending { None, Scene, Application };

/// Everything that lives, and the loop that calls it. Time comes from outside, so that a test can run an hour at once.
class World {
 public:
  World();
  ~World();

  Clock clock;
  Random random;  // for all chance that has no source of its own

  Ref<Object> Make(std::string name, Ref<Object> parent = nullptr);
  Ref<Object> Make(const Template& recipe, std::optional<Vector3> position = {}, Ref<Object> parent = nullptr);

  /// The first active object with that name.
  Ref<Object> Find(std::string_view name) const;
  std::vector<Ref<Object>> TopObjects() const { return top->Children(); }

  /// The first active component of that kind anywhere, and all of them.
  template <class T>
  Ref<T> FindComponent() const {
    return top->GetBelow<T>();
  }
  template <class T>
  std::vector<Ref<T>> FindComponents() const {
    return top->GetAllBelow<T>();
  }

  /// Makes one of the CALLS on an active object, found by name: for messages from outside of the game, which know
  /// nothing but names. False when there is nobody to take it.
  bool Send(std::string_view objectName, std::string_view call, const std::string& text = "");

  /// The world's service of that kind.
  template <class T>
  T& Get() {
    static const size_t index = NewServiceIndex();
    if (index >= services.size()) services.resize(index + 1);
    if (!services[index]) Keep(index, std::make_unique<T>(*this), T::order);
    return static_cast<T&>(*services[index]);
  }

  // --- scenes

  /// Loads a scene in the background: the templates of its objects are read over some frames, then the old scene is
  /// left and the new one made, all before the same frame. A scene is a data file in "scenes" with a list "children".
  void LoadScene(const std::string& name);
  bool IsLoadingScene() const { return !nextScene.empty(); }
  const std::string& SceneName() const { return scene; }
  Signal<const std::string&> sceneLoaded, sceneUnloaded;

  /// What a component's Disabled and Removed may ask.
  Ending CurrentEnding() const { return ending; }

  // --- the loop

  /// Runs one frame.
  void Tick(float realSeconds);

  /// Tells all components that the application ends, then removes everything.
  void Quit();

 private:
  friend class Object;
  friend class Component;
  using Call = void (Component::*)();
  struct ListedService {
    Service* service;
    int order;
  };

  static size_t NewServiceIndex();
  void Keep(size_t index, std::unique_ptr<Service> service, int order);
  void TellServices(auto call);
  void PrepareScene();
  void ChangeScene();
  void RemoveAll(Ending why);

  void BeginNewcomers();
  void Step();
  void CallEach(const std::vector<Component*>& list, Call call);
  static void CallOne(Component& component, Call call);
  static void Report(const Component& component, const std::exception& problem);
  void ResumeRoutines(Wait::Until moment);
  void MakeDueCalls();
  void BuryRemoved();
  void SayFarewell(const std::vector<Component*>& components);
  void FreeMemory();

  std::vector<std::unique_ptr<Service>> services;  // by index; outlives the objects
  std::vector<ListedService> serviceOrder;
  std::unique_ptr<Object> top;
  std::vector<Component*> newcomers, eachStep, eachFrame, afterFrame;
  std::vector<std::unique_ptr<RunningRoutine>> routines;  // in the order in which they started
  struct PlannedCall {
    double due;
    Ref<Component> owner;
    Callback call;
  };
  std::vector<PlannedCall> plannedCalls;
  std::vector<Ref<Object>> removedObjects;
  std::vector<Ref<Component>> removedComponents;
  std::vector<std::unique_ptr<Referable>> graves;  // freed when the frame ends

  std::string scene, nextScene;
  std::vector<std::string> toRead;  // templates that the next scene needs
  size_t alreadyRead = 0;
  Ending ending = Ending::None;
};

template <class... Given>
void Object::Tell(void (Component::*call)(Given...), std::type_identity_t<Given>... given) {
  for (size_t i = 0; i < components.size(); ++i) {  // a component may add others
    Component& component = *components[i];
    if (!component.isActive || component.life != Life::Here) continue;
    try {
      (component.*call)(given...);
    } catch (const std::exception& problem) {
      World::Report(component, problem);
    }
  }
}
