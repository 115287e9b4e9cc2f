/*
 * Steps are chained by callbacks, so contents never start to load before the pane has arrived, and
 * the pane never leaves before they are done.
 */
#include "home/developer/catalogue/SlidingPane.h"

void SlidingPane::LoadBehavior() {
  object->Activate();
  Slide(object, slideVector, true, [this] { LoadContents(IfHere(this, [this] { OnLoadComplete(); })); });
}

void SlidingPane::UnloadBehavior() {
  UnloadContents(IfHere(this, [this] { Slide(object, slideVector, false, [this] { OnUnloadComplete(); }); }));
}

void SlidingPane::Slide(Ref<Object> part, Vector3 way, bool isIn, Callback done) {
  // Only the way in asks for an adjusted start; the way out begins where the part stands.
  currentEase = inchwormRef->RequestEase(part, isIn ? way : -way, isIn ? slideInTime : slideOutTime,
                                         {.adjustStartingPos = isIn,
                                          .callback = IfHere(this, std::move(done)),
                                          .keepSameParent = true,
                                          .useLocalPosition = true});
}
