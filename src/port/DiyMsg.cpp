/*
 * Shows a short message in a box that is found or made on demand and then reused. The close button
 * and the timer both end in OnCloseBtn, which hides the box without removing it.
 */
#include "port/DiyMsg.h"

#include "engine/text/TextLabel.h"
#include "presentation/kit/ModalScreen.h"

COMPONENT(DiyMsg)

void DiyMsg::ShowDiyMsg(World& world, const std::string& m, bool autoClose) {
  Ref<DiyMsg> box = world.FindComponent<DiyMsg>();
  if (!box) box = world.Make(Template("screens/menus/MsgCanvas"))->Get<DiyMsg>();
  box->ShowMsg(m, autoClose);
}

void DiyMsg::Created() {
  MsgUI->Get<ModalScreen>()->closeWanted.Listen(this, [this] { OnCloseBtn(); });
}

void DiyMsg::ShowMsg(const std::string& m, bool autoClose) {
  msgText->text = m;
  MsgUI->Activate();
  if (autoClose) CallIn(autoCloseSeconds, [this] { OnCloseBtn(); });
}

void DiyMsg::OnCloseBtn() {
  msgText->text.clear();
  MsgUI->Deactivate();
}
