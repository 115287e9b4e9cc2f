/*
 * Names of terms lead to keys, and keys to texts of the current language. The tests check some
 * keys letter by letter, the filling of placeholders and the texts of each language.
 */
#include "presentation/terms/Terms.h"

#include <gmock/gmock.h>

#include "engine/resources/Languages.h"
#include "engine/scene/World.h"
#include "presentation/terms/developer/TextCheck.h"

TEST(TermsTest, NamesReadTheCurrentLanguageByTheExactKey) {
  EXPECT_EQ(ScriptTerms::All().size(), 576u);
  EXPECT_STREQ(ScriptTerms::GUI::GUI_AGE_ADULT, "GUI/GUI_AGE_ADULT");
  EXPECT_STREQ(ScriptTerms::GUI::GUI_PLCMNT_DENWARNING_HEADER, "GUI/ GUI_PLCMNT_DENWARNING_HEADER");
  EXPECT_EQ(ScriptLocalization::GUI::GUI_AGE_PUPPY(), "Puppy");
  Languages::SetCurrent("chinese (simplified)");
  EXPECT_EQ(ScriptLocalization::GUI::GUI_AGE_PUPPY(), "奶狗");
  // The language is shared by the whole program, so it is set back before other tests read texts.
  Languages::SetCurrent("english");
  EXPECT_EQ(TextOfTerm("GUI/GUI_PLCMNT_DENWARNING_HEADER"), "") << "it has a blank after the slash";
}

TEST(TermsTest, Placeholders) {
  EXPECT_EQ(FillPlaceholder("Generation [number]!", "7"), "Generation 7!");
  // Only the first placeholder is filled, and brackets in the inserted text are not filled in
  // turn.
  EXPECT_EQ(FillPlaceholder("[first] and [second]", "[x]"), "[x] and [second]");
  // Without an opening bracket followed by a closing one the text comes back unchanged.
  for (const char* text : {"none", "[open", "closed]", "]wrong[", ""}) EXPECT_EQ(FillPlaceholder(text, "7"), text);
}

TEST(TermsTest, EveryLanguageIsComplete) {
  World world;
  EXPECT_THAT(Languages::Names(), testing::IsSupersetOf({"chinese (simplified)", "english"}));
  for (const std::string& language : Languages::Names())
    EXPECT_THAT(CheckTexts(world, language), testing::IsEmpty()) << language;
}
