#pragma once
#include "engine/text/TextLabel.h"

/// Gives a label the text of a term, also when the language changes.
class TermText : public Component {
 public:
  std::string term;  // like "GUI/GUI_AGE_PUPPY"
  FIELDS(term)

  void SetTerm(const std::string& newTerm);

  void Created() override;

 private:
  void Refresh();
};
