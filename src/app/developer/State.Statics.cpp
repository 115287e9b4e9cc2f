// What scripts can ask of the services that are no components.
#include <malloc.h>

#include "app/developer/ScreenFaults.h"
#include "app/developer/State.h"
#include "core/registry/TagGrabber.h"
#include "engine/resources/Languages.h"
#include "engine/sound/Sound.h"
#include "progression/goals/GoalsController.h"
#include "progression/tutorial/TutorialController.h"

// Each call adds the number of its own list and then asks the children of each object in it, so a
// leaf adds nothing further.
static size_t CountWithAllBelow(const std::vector<Ref<Object>>& objects) {
  size_t count = objects.size();
  for (const Ref<Object>& object : objects) count += CountWithAllBelow(object->Children());
  return count;
}

double HeapMegabytes() {
  // uordblks counts the bytes in use inside the heap's arenas, hblkhd those of large blocks mapped
  // on their own. Both are needed for the whole sum, and a megabyte here is a million bytes.
  const struct mallinfo2 heap = mallinfo2();
  return double(heap.uordblks + heap.hblkhd) / 1e6;
}

std::optional<std::string> ReadStatic(World& world, const std::string& name) {
  // "$goal.PET_DOG" gives "$goal" and "PET_DOG". Without a dot, npos + 1 wraps to 0, so the detail
  // is then the whole name.
  const std::string kind = name.substr(0, name.find('.')), detail = name.substr(name.find('.') + 1);
  if (kind == "$scene") return world.SceneName();
  if (kind == "$language") return Languages::Current();
  if (kind == "$objects") return std::to_string(CountWithAllBelow(world.TopObjects()));
  if (kind == "$heap") return std::to_string(HeapMegabytes());
  if (kind == "$music") return world.Get<Sound>().Music().Id();
  if (kind == "$loudness") return std::to_string(world.Get<Sound>().CategoryVolume(detail));
  if (kind == "$faults") return ScreenFaults(world);
  if (kind == "$tutorial") return NameOf(TutorialController::GetCurrentState());
  // The detail is looked up before the kind is compared. One that names no condition just falls
  // through to the tags, and at last to nothing.
  if (const auto condition = ValueOf<GoalCondition>(detail); condition && kind == "$goal")
    return std::to_string(GoalsController::GetCounterForCondition(*condition));
  if (const auto tag = ValueOf<TagsEnum>(detail); tag && kind == "$count")
    return std::to_string(TagGrabber::GetObjectsForTag(*tag).size());
  return std::nullopt;
}
