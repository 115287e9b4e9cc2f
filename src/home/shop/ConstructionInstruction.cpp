#include "engine/scene/Scene.h"
#include "home/building/BuildTools.h"
#include "home/construction/ConstructionManager.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/motion/ElementBouncer.h"

/// Says what the tool in hand waits for or, for a moment, what there is to notice. Its panel shrinks away, changes its
/// words unseen, and grows again.
class ConstructionInstruction : public Component {
 public:
  void Begin() override {
    Global<ConstructionManager>()->notice.Listen(this, [this](const char* term) {
      notice = term;
      noticeEnd = object->world.clock.realNow + noticeTime;
    });
    Global<ConstructionManager>()->noticeOver.Listen(this, [this](const char* term) {
      if (notice == term) noticeEnd = 0;
    });
  }

  void Enabled() override {
    tools = object->world.FindComponent<BuildTools>();
    textToUpdate.reset();
    SetText("");
    bouncerRef->object->SetLocalScale({});
  }

  void EachFrame() override {
    const std::string next = tools && tools->Current() ? tools->Current()->Instruction() : "";
    const bool hasNews = std::exchange(instruction, next) != next && !next.empty();
    if (hasNews) noticeEnd = 0;
    const std::string& wanted = object->world.clock.realNow < noticeEnd ? notice : instruction;
    if (wanted != textToUpdate.value_or(panel->term)) UpdateText(wanted);
  }

 private:
  /// Words that change again while the panel still shrinks come in with it.
  void UpdateText(const std::string& term) {
    if (std::exchange(textToUpdate, term)) return;
    const Callback change = IfHere(this, [this] { UpdateTextCallback(); });
    const Vector3 scale = bouncerRef->object->LocalPose().scale;
    if (scale.x > 0) bouncerRef->RequestBounce({scale, {}, easeTime, true, Inchworm::EaseStyle::QuadraticIn, change});
    else change();
  }

  void UpdateTextCallback() {
    if (!textToUpdate) return;
    SetText(*std::exchange(textToUpdate, std::nullopt));
    if (!panel->term.empty())
      bouncerRef->RequestBounce({{}, {1, 1, 1}, easeTime, false, Inchworm::EaseStyle::QuadraticOut});
  }

  void SetText(const std::string& term) {
    panel->term = term;
    panel->object->Activate(!term.empty());
  }

  Ref<KitPiece> panel;
  Ref<ElementBouncer> bouncerRef;
  float easeTime = 0.15f, noticeTime = 3;  // seconds
  FIELDS(panel, bouncerRef, easeTime, noticeTime)

  Ref<BuildTools> tools;
  std::string instruction, notice;
  double noticeEnd = 0;                     // in real time, which also passes outside the building mode
  std::optional<std::string> textToUpdate;  // while the panel shrinks
};
COMPONENT(ConstructionInstruction)
