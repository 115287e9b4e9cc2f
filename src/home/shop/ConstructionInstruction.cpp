#include "engine/scene/Scene.h"
#include "home/building/BuildTools.h"
#include "home/construction/ConstructionManager.h"
#include "presentation/kit/KitPiece.h"

/// Says what the tool in hand waits for or, for a moment, what there is to notice. Its panel shrinks away, changes its
/// words unseen, and grows again.
class ConstructionInstruction : public Component {
 public:
  void Begin() override {
    Global<ConstructionManager>()->notice.Listen(this, [this](const char* term) {
      notice = term;
      noticeLeft = noticeTime;
    });
  }

  void Enabled() override {
    tools = object->world.FindComponent<BuildTools>();
    Show(0);
  }

  void EachFrame() override {
    const std::string next = tools && tools->Current() ? tools->Current()->Instruction() : "";
    const bool hasNews = std::exchange(instruction, next) != next && !next.empty();
    noticeLeft = hasNews ? 0 : noticeLeft - object->world.clock.realFrame;
    const std::string& wanted = noticeLeft > 0 ? notice : instruction;
    if (shown == 0) panel->term = wanted;
    const bool grows = !wanted.empty() && panel->term == wanted;
    Show(std::clamp(shown + (grows ? 1.f : -1.f) * object->world.clock.realFrame / easeTime, 0.f, 1.f));
  }

 private:
  void Show(float share) {
    shown = share;
    const float scale = 1 - (1 - share) * (1 - share);
    panel->object->SetLocalScale({scale, scale, scale});
    panel->object->Activate(share > 0);
  }

  Ref<KitPiece> panel;
  float easeTime = 0.15f, noticeTime = 3;  // seconds
  FIELDS(panel, easeTime, noticeTime)

  Ref<BuildTools> tools;
  std::string instruction, notice;
  float noticeLeft = 0;
  float shown = 0;
};
COMPONENT(ConstructionInstruction)
