#include "engine/scene/Object.h"
#include "home/pipes/Pipe.h"

/// Lets scripts build on at a pipe that stands for itself.
class PipeTrial : public Component {
 public:
  void Extend(const std::string& direction) {
    if (!pipe->FirstSegmentedPaidFor()) pipe->SetFirstSegmentPaidFor();
    if (const auto type = ValueOf<PipeSegmentType>(direction)) pipe->AddPipeSegment(*type);
  }
  void Resize(const std::string& factor) { pipe->SetScaleFactor(std::stof(factor)); }

 private:
  Ref<Pipe> pipe;
  FIELDS(pipe)
  CALLS(Extend, Resize)
};
COMPONENT(PipeTrial)
