#include "dog/actions/developer/ActTrial.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/registry/roster/DogCreation.h"

/// One dog for each act, in rows. When all stand, they perform at the same time.
class ActParade : public Component {
 public:
  void Begin() override { MakeNextDog(); }

 private:
  void MakeNextDog() {
    const std::vector<std::string> acts = ActTrial::Acts();
    const int index = int(dogs.size());
    if (dogs.size() == acts.size()) {
      for (size_t i = 0; i < dogs.size(); ++i) dogs[i]->Add<ActTrial>()->Perform(acts[i]);
      return Log::Info("The parade begins.");
    }
    DogRequest wish{
        .pos = object->Position() + Vector3{float(index % columns) * space, 0, -float(index / columns) * space},
        .rot = Quaternion::About({0, 1, 0}, heading),
        .customDogAge = age,
        .playerOwned = false};
    if (acts[index] == "fly") wish.overrideLooks = [](DogLooks& looks) { looks.chosenWingType = WingType(1); };
    wish.callback = [this, name = acts[index]](Ref<Object> dog) {
      dogs.push_back(dog);
      dog->name = name;
      MakeNextDog();
    };
    DogCreation::Make(object->world, std::move(wish));
  }

  int columns = 5;
  float space = 9, heading = -25;
  DogAge age = DogAge::ADULT;
  FIELDS(columns, space, heading, age)

  std::vector<Ref<Object>> dogs;
};
COMPONENT(ActParade)
