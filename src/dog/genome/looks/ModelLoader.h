#pragma once
#include "core/registry/Global.h"
#include "dog/genome/looks/PartTypes.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"

struct TailModelMap {
  TailType tailType{};
  Template tailModel;
  FIELDS(tailType, tailModel)
};
struct EarModelMap {
  EarType earType{};
  Template earModel;
  FIELDS(earType, earModel)
};
struct NoseModelMap {
  NoseType noseType{};
  Template noseModel;
  FIELDS(noseType, noseModel)
};
struct HornModelMap {
  HornType hornType{};
  Template hornModel;
  FIELDS(hornType, hornModel)
};
struct WingModelMap {
  WingType wingType{};
  Template wingModel;
  FIELDS(wingType, wingModel)
};

/// The model of every part that a dog can be put together from. The last entry for a type holds; a type without one
/// answers an empty template.
class ModelLoader : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::MODEL_LOADER;

  Template GetTailForType(TailType type) const;
  Template GetEarForType(EarType type) const;
  Template GetNoseForType(NoseType type) const;
  Template GetHornForType(HornType type) const;
  Template GetWingForType(WingType type) const;

 private:
  std::vector<TailModelMap> tailModelInfo;
  std::vector<EarModelMap> earModelInfo;
  std::vector<NoseModelMap> noseModelInfo;
  std::vector<HornModelMap> hornModelInfo;
  std::vector<WingModelMap> wingModelInfo;
  FIELDS(tailModelInfo, earModelInfo, noseModelInfo, hornModelInfo, wingModelInfo)
};
