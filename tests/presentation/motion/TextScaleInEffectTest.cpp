/*
 * Letters of a label grow or shrink one after another, and the tests measure the width of single
 * letters while time passes. ScaleInText returns a key, and the finished callback receives the
 * same key. A speaker that is passed along gets talk and idle requests, which a test double writes
 * to a shared list. The fixture empties that list before each test.
 */
#include "presentation/motion/TextScaleInEffect.h"

#include "presentation/Stage.h"
#include "presentation/TextUtil.h"
#include "presentation/motion/TextScaleInOnLoad.h"

using testing::ElementsAre;

static std::vector<std::string> faces;
struct TestSpeaker : Speaker {
  void RequestTalkAnimation() override { faces.push_back("talk"); }
  void RequestIdleAnimation() override { faces.push_back("idle"); }
};

class TextScaleInEffectTest : public Stage {
 protected:
  TextScaleInEffectTest() { faces.clear(); }
  // The distance between two corners of the letter, which is 0 while the letter is scaled to
  // nothing.
  float Width(size_t letter) {
    const auto& corners = text->Letters()[letter].corners;
    return corners[1].x - corners[0].x;
  }
  TextScaleInEffect::TextInFinishedCallback Done() {
    return [this](TextScaleInEffect::Key key) { notes.push_back("done " + std::to_string(key)); };
  }
  Ref<TextLabel> text = world.Make("Text")->Add<TextLabel>();
};

TEST_F(TextScaleInEffectTest, LettersPopInOneByOneInAnyScript) {
  text->text = "Hi 小狗";  // from two fonts
  const std::vector<Letter> whole = text->Letters();
  const auto key = TextScaleInEffect::ScaleInText(text, {.callback = Done(), .scaleTime = 0.2f, .letterOffset = 0.1f});
  EXPECT_EQ(Width(0), 0);
  // Letters start 0.1 s apart. After 0.2 s the first two have some width, while the letter at
  // index 3 has to wait until 0.3 s.
  Run(0.18f);
  EXPECT_GT(Width(0), 0);
  EXPECT_GT(Width(1), 0);
  EXPECT_EQ(Width(3), 0);
  Run(0.3f);
  EXPECT_TRUE(Notes().empty());
  Run(0.04f);
  EXPECT_THAT(Notes(), ElementsAre("done " + std::to_string(key)));
  for (size_t i = 0; i < whole.size(); ++i) EXPECT_EQ(text->Letters()[i].corners, whole[i].corners);

  const auto out = TextScaleInEffect::ScaleInText(text, {.callback = Done(), .scaleOut = true});
  EXPECT_GT(Width(4), 0);
  Run(0.1f);
  // Ending the effect early tells the callback and restores the full letters, although this one
  // was shrinking them. A shrinking effect that runs to its end, as the next one does, leaves them
  // at no width.
  TextScaleInEffect::RequestEffectEnd(out, text);  // shows it again
  EXPECT_EQ(Notes().size(), 1u);
  EXPECT_EQ(text->Letters()[0].corners, whole[0].corners);
  TextScaleInEffect::ScaleInText(text, {.scaleOut = true});
  Run(0.5f);
  EXPECT_EQ(Width(0), 0);

  TextScaleInEffect::ScaleInText(text, {.callback = Done()});
  text->text = "A text of another language";  // in the middle of it
  Run(1);
  EXPECT_EQ(Notes().size(), 1u);
  EXPECT_GT(Width(0), 0);

  TextScaleInEffect::ScaleInText(text, {.callback = Done()});
  text->text = "Short";
  // Reading the letters here makes them match the new text of 5 before the effect, begun on 26,
  // takes its next step. It must still finish once.
  text->Letters();  // somebody looks before the effect goes on
  Run(1);
  EXPECT_EQ(Notes().size(), 1u);
}

TEST_F(TextScaleInEffectTest, LongLinesMoveTheSpeakersFace) {
  const Ref<TestSpeaker> speaker = world.Make("Speaker")->Add<TestSpeaker>();
  // Sixteen letters are still a short line that asks for idle alone, and seventeen make the
  // speaker talk.
  text->text = std::string(16, 'o');
  TextScaleInEffect::ScaleInText(text, {.conversationRef = speaker});
  Run(1);
  EXPECT_THAT(faces, ElementsAre("idle", "idle"));
  faces.clear();
  text->text = std::string(17, 'o');
  TextScaleInEffect::ScaleInText(text, {.conversationRef = speaker});
  Run(0.1f);
  EXPECT_THAT(faces, ElementsAre("talk"));
  // The speaker must return to idle even when the label disappears in the middle of the effect.
  text->object->Remove();
  Run(0);
  EXPECT_THAT(faces, ElementsAre("talk", "idle"));
}

TEST_F(TextScaleInEffectTest, BlankTextsAndHiddenNames) {
  // With nothing to scale, the callback comes within the call, before any time passes.
  text->text = "   ";
  TextScaleInEffect::ScaleInText(text, {.callback = Done()});
  EXPECT_EQ(Notes().size(), 1u);
  text->text = "Hello";
  text->object->Add<TextScaleInOnLoad>();
  Run(0.1f);
  EXPECT_EQ(Width(4), 0);
  text->object->Deactivate();
  EXPECT_GT(Width(4), 0);
  // Characters are counted, not bytes: letters of several bytes and the exclamation mark each give
  // one question mark, and the blank stays.
  EXPECT_EQ(TextUtil::GetHiddenString("Źba 小狗!"), "??? ???");
}
