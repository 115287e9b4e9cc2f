#include <benchmark/benchmark.h>

#include "core/registry/ObjectRegistration.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/Image.h"
#include "engine/drawing/Drawing.h"
#include "engine/scene/Scene.h"
#include "engine/text/TextLabel.h"
#include "presentation/motion/Inchworm.h"
#include "presentation/motion/TextScaleInEffect.h"

/// A full screen: a hundred buttons with five letters each.
struct Screen {
  Screen() {
    ObjectRegistration::registryRef = world.Make("Registry")->Add<ObjectRegistration>();
    ObjectRegistration::registryRef->RegisterGlobalObject(inchworm->object, GlobalObject::INCHWORM);
    for (int i = 0; i < 100; ++i) {
      const Ref<Object> button = world.Make(Template("interface/Button"), {}, canvas->object);
      button->Get<CanvasArea>()->SetPosition({float(i % 10) * 120 - 540, float(i / 10) * 70 - 315});
      labels.push_back(button->Find("Body/Face/Label")->Get<TextLabel>());
      labels.back()->text = "小狗 " + std::to_string(10 + i % 90);
    }
    for (int i = 0; i < 300; ++i) things.push_back(world.Make("Thing"));
    Frame();
  }
  void Frame() {
    world.Tick(0.0166f);
    const View view = world.Get<Drawing>().ScreenView();
    Flat flat(view);
    canvas->Draw(flat);
    benchmark::DoNotOptimize(flat.vertices.data());
  }
  void Ease(float seconds) {
    for (const Ref<Object>& thing : things)
      inchworm->RequestEaseToScale(thing, {2, 2, 2}, seconds, {.easeStyle = Inchworm::EaseStyle::ElasticOut});
  }

  World world;
  Ref<Inchworm> inchworm = world.Make("Inchworm")->Add<Inchworm>();
  Ref<Canvas> canvas = world.Make("Screen")->Add<Canvas>();
  std::vector<Ref<TextLabel>> labels;
  std::vector<Ref<Object>> things;
};

static void ResidentScreen(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) screen.Frame();
}
BENCHMARK(ResidentScreen)->Unit(benchmark::kMicrosecond);

/// With 300 tweens and 500 letters on their way.
static void EverythingMoves(benchmark::State& state) {
  Screen screen;
  screen.Ease(1e6f);
  for (const Ref<TextLabel>& label : screen.labels) TextScaleInEffect::ScaleInText(label, {.scaleTime = 1e6f});
  for (auto _ : state) screen.Frame();
}
BENCHMARK(EverythingMoves)->Unit(benchmark::kMicrosecond);

/// 300 tweens begin, run for a frame and end.
static void BeginAndEnd(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) {
    screen.Ease(0);
    screen.Frame();
  }
}
BENCHMARK(BeginAndEnd)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
