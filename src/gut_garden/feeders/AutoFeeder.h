#pragma once
#include "player/hand/ClickableObject.h"
#include "presentation/motion/Inchworm.h"

struct InventoryItem;

/// Shoots one piece of food at the floor: for a click, or when a dog bites its machine.
class AutoFeeder : public ClickableObject {
 public:
  const InventoryItem* GetFoodType() const { return foodType; }
  void UpdateItem(const InventoryItem* newItem) { foodType = newItem; }
  /// Unless it has only just done so.
  void DispenseFoodIfNeeded();
  void DispenseFood();

  // --- Its control screen, which only developers open.

  void OpenControls();
  /// A number that the screen shows. It has no bearing on what comes out.
  int GetAmount() const { return simultaneousFoodBits; }
  void UpdateAmount(int updateValue);
  /// Clicks do nothing meanwhile.
  void Pause() { isPaused = true; }
  void Unpause() { isPaused = false; }
  CALLS(DispenseFood, OpenControls)

  void EachFrame() override;

 private:
  void OnClickInternal() override { DispenseFoodIfNeeded(); }
  void Expel(Object& food) const;
  void Bounce();

  Ref<Object> dispenseTransform;  // the mouth of the spout
  const InventoryItem* foodType = nullptr;
  Ref<Object> bounceBoy;  // the part that is squashed by each shot; its scale at rest is 1
  float bounceTime = 0.5f;
  Vector3 bounceScaleStart{1.25f, 0.25f, 1.25f};
  float expenseRate = 0.25f;  // seconds from a shot until a click counts again
  float expelForce = 25;      // m/s
  float expelTorque = 25;
  std::string dispenseSound = "foodDispenser";
  Template feederControlGUIBlueprint{"screens/flora/FeederControls"};
  int simultaneousFoodBits = 25, minValue = 0, maxValue = 25;
  FIELDS_AND(ClickableObject, dispenseTransform, foodType, bounceBoy, bounceTime, bounceScaleStart, expenseRate,
             expelForce, expelTorque, dispenseSound, feederControlGUIBlueprint, simultaneousFoodBits, minValue,
             maxValue)

  Inchworm::Segment bounceSegment;
  float currentExpenseTimer = 0;
  bool isPaused = false;
};
