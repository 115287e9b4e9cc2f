#include "engine/canvas/InputField.h"

#include "Player.h"
#include "engine/canvas/TextCursor.h"
#include "engine/input/Clipboard.h"

class InputFieldTest : public Player {
 protected:
  InputFieldTest() {
    world.Make(Template("interface/InputField"), {}, canvas);
    field = canvas->GetBelow<InputField>();
    field->onChange.push_back({field, [this] { changes.push_back(field->Text()); }});
    field->onEndEdit.push_back({field, [this] { ++ends; }});
  }
  ~InputFieldTest() override { pointer.Select(nullptr); }  // the field tells that, while its listeners are here
  void Type(const std::string& text) { Do({.kind = Kind::Typed, .text = text}); }
  void Compose(const std::string& text) { Do({.kind = Kind::Composing, .text = text}); }
  void Command(Key key) {
    Press(Key::LeftControl);
    Tap(key);
    Release(Key::LeftControl);
  }

  Ref<InputField> field;
  std::vector<std::string> changes;
  int ends = 0;
};

TEST_F(InputFieldTest, TakesChineseThroughAnInputMethod) {
  Type("not chosen yet");
  Click({640, 360});
  Type("小");
  Compose("gou");
  EXPECT_EQ(field->Text(), "小");
  EXPECT_EQ(field->label->text, "小gou");
  Tap(Key::Backspace);  // belongs to the input method
  Compose("");
  Type("狗");
  EXPECT_EQ(field->Text(), "小狗");
  Tap(Key::Left);
  Compose("da");
  EXPECT_EQ(field->label->text, "小da狗");
  Compose("");
  Type("大");
  Tap(Key::Backspace);
  Tap(Key::Delete);
  EXPECT_THAT(changes, testing::ElementsAre("小", "小狗", "小大狗", "小狗", "小"));
  EXPECT_EQ(ends, 0);
  bool isKeyLeft = true;  // for what the text opens, which it would answer
  field->onReturn.push_back({field, [&] { isKeyLeft = input.WasPressed(Key::Return); }});
  Tap(Key::Return);
  EXPECT_FALSE(isKeyLeft);
  EXPECT_EQ(ends, 1);
  Type("x");
  EXPECT_EQ(field->Text(), "小");
}

TEST_F(InputFieldTest, ListenersMayReplaceTheText) {
  // As a filter does that masks words, and one that ends the entry.
  field->onChange.push_back({field, [this] {
                               if (field->Text() == "一坏") field->Set("一*");
                               if (field->Text() == "!") field->object->Remove();
                             }});
  field->Select();
  Type("一");
  Type("坏");
  Type("三");
  EXPECT_EQ(field->Text(), "一*三");
  EXPECT_THAT(changes, testing::ElementsAre("一", "一坏", "一*三"));
  field->SetSilently("");
  EXPECT_EQ(changes.size(), 3u);
  Type("!");
  EXPECT_FALSE(field);
}

TEST_F(InputFieldTest, LimitsCountCharacters) {
  field->characterLimit = 3;
  field->Select();
  Type("小狗a旺财");
  EXPECT_EQ(field->Text(), "小狗a");
  field->SelectAll();
  Type("一二三四");
  EXPECT_EQ(field->Text(), "一二三");
  field->accepts = InputField::Accepts::Numbers;
  field->SelectAll();
  Type("-1x.5.7");
  EXPECT_EQ(field->Text(), "-1.");
}

TEST_F(InputFieldTest, SelectsCopiesAndPastes) {
  field->Select();
  Type("Żaba 蛙");
  const std::vector<Letter>& letters = field->label->Letters();
  const Vector3 origin = field->label->object->Position();
  Point({origin.x + letters[1].left, 360});
  Press();
  Point({origin.x + letters[3].left + 1, 360});
  Release();
  Command(Key::X);
  EXPECT_EQ(field->Text(), "Ża 蛙");
  EXPECT_EQ(Clipboard::Text(), "ab");
  Tap(Key::End);
  Command(Key::V);
  EXPECT_EQ(field->Text(), "Ża 蛙ab");
  Press(Key::LeftShift);
  Tap(Key::Home);
  Release(Key::LeftShift);
  Type("o");
  EXPECT_EQ(field->Text(), "o");
  Tap(Key::Escape);
  EXPECT_EQ(field->Text(), "");

  field->Select();
  Type("a text that is much too long for this field");
  const float right = field->label->object->Position().x + field->label->TextArea().high.x;
  EXPECT_NEAR(right, origin.x + field->label->Area().high.x, 1);  // its end is in view
}

TEST_F(InputFieldTest, AClickOnANameIsEnoughToTypeAnother) {
  field->SetSilently("Biscuit");
  const Vector2 middle{640, 360};
  Click(middle);
  Type("Waffles");
  EXPECT_EQ(field->Text(), "Waffles");

  // On a slow machine a whole shortcut can come within one frame.
  for (const auto& [kind, key] : {std::pair{Kind::Pressed, Key::LeftControl},
                                  {Kind::Pressed, Key::A},
                                  {Kind::Released, Key::A},
                                  {Kind::Released, Key::LeftControl}})
    input.Add({.kind = kind, .key = key});
  Frame();
  Type("Toast");
  EXPECT_EQ(field->Text(), "Toast");

  Click(middle);  // the next click only moves the caret
  Tap(Key::End);
  Type("y");
  EXPECT_EQ(field->Text(), "Toasty");

  Tap(Key::Return);
  field->Select();  // by a window that asks for a name
  Click(middle);
  Type("Biscuit");
  EXPECT_EQ(field->Text(), "Biscuit");
}

TEST_F(InputFieldTest, TheCaretKeepsUpWithLettersThatRunFromRightToLeft) {
  field->Select();
  Type("שלום");
  TextLabel& label = *field->label;
  const Rect written = label.TextArea();
  EXPECT_FLOAT_EQ(TextCursor::Stroke(label, 0).Centre().x, written.high.x);
  EXPECT_FLOAT_EQ(TextCursor::Stroke(label, field->Text().size()).Centre().x, written.low.x);

  const float origin = label.object->Position().x;
  Click({origin + written.high.x - 1, 360});
  Tap(Key::Delete);
  EXPECT_EQ(field->Text(), "לום");
  Click({origin + written.low.x + 1, 360});
  Tap(Key::Backspace);
  EXPECT_EQ(field->Text(), "לו");
  Tap(Key::Right);
  Tap(Key::Backspace);
  EXPECT_EQ(field->Text(), "ו");
}
