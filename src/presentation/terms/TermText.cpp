/*
 * Looks up the label's text on creation, on a new term and on a change of language. An empty term
 * leaves the label's own text alone.
 */
#include "presentation/terms/TermText.h"

#include "engine/resources/Languages.h"
#include "presentation/terms/Terms.h"

COMPONENT(TermText)

void TermText::Created() {
  Languages::changed.Listen(this, [this] { Refresh(); });
  Refresh();
}

void TermText::SetTerm(const std::string& newTerm) {
  term = newTerm;
  Refresh();
}

void TermText::Refresh() {
  if (const Ref<TextLabel> label = object->Get<TextLabel>(); label && !term.empty())
    label->text = TextOfTerm(term.c_str());
}
