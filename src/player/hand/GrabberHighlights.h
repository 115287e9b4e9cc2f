#pragma once
#include "engine/scene/Object.h"

/// The outlines around things in the world. One thing may have several reasons for one: it shows the weightiest.
class GrabberHighlights : public Component {
 public:
  Color highlightColor, secondaryHighlightColor, locationHighlightColor;
  Color breedingSelectionColorA, breedingSelectionColorB, breedingSelectionColorFinal;
  Color activeDogColor, levitationColor;
  FIELDS(highlightColor, secondaryHighlightColor, locationHighlightColor, breedingSelectionColorA,
         breedingSelectionColorB, breedingSelectionColorFinal, activeDogColor, levitationColor)

  /// The primary one is what the pointer is over, and shows its name.
  void HighlightObject(Ref<Object> obj, bool secondary = false);
  void RemoveHighlight(bool secondary = false) { HighlightObject(nullptr, secondary); }
  Ref<Object> GetHighlightedObject() const { return marked[Primary]; }

  /// What a carried thing would land on.
  void AddLocationHighlight(Ref<Object> obj) { Mark(Location, obj); }
  void RemoveLocationHighlight() { Mark(Location, nullptr); }

  void SelectBreedingDogA(Ref<Object> dog) { Mark(BreedingA, dog); }
  void SelectBreedingDogB(Ref<Object> dog) { Mark(BreedingB, dog); }
  void SelectBreedingDogFinal(Ref<Object> dog) { Mark(BreedingFinal, dog); }
  void ClearBreedingDogA() { Mark(BreedingA, nullptr); }
  void ClearBreedingDogB() { Mark(BreedingB, nullptr); }
  void ClearBreedingDogFinal() { Mark(BreedingFinal, nullptr); }

  /// The dog to which an open ring gives its commands.
  void HighlightActiveDog(Ref<Object> dog) { Mark(ActiveDog, dog); }
  void ClearActiveDog(Ref<Object> dog);

  /// It keeps its outline until all who levitate it have stopped.
  void HighlightObjectForLevitation(Ref<Object> obj);
  void ClearLevitationObject(Ref<Object> obj);

 protected:
  /// Chosen for breeding, active or levitated: the pointer changes nothing about its outline.
  bool IsProtected(const Ref<Object>& obj) const;
  virtual void ReportMouseOver(Ref<Object> obj) = 0;
  virtual void ReportMouseOff(Ref<Object> obj) = 0;

 private:
  enum Reason { BreedingFinal, BreedingA, BreedingB, ActiveDog, Location, Secondary, Primary, reasonCount };
  void Mark(Reason reason, Ref<Object> obj);
  std::optional<Color> ColorOf(const Ref<Object>& obj) const;
  void Repaint(Ref<Object> obj) const;

  Ref<Object> marked[reasonCount];
  std::vector<Ref<Object>> levitated;  // once for each request
};
