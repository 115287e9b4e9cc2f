#include "engine/canvas/Canvas.h"

#include <benchmark/benchmark.h>

#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/Pointer.h"
#include "engine/drawing/Drawing.h"
#include "engine/scene/Scene.h"
#include "engine/text/TextLabel.h"

/// A full screen: a hundred buttons with shadows, shines and five letters each.
struct Screen {
  Screen() {
    for (int i = 0; i < 100; ++i) {
      const Ref<Object> button = world.Make(Template("interface/Button"), {}, canvas->object);
      button->Get<CanvasArea>()->SetPosition({float(i % 10) * 120 - 540, float(i / 10) * 70 - 315});
      labels.push_back(button->Find("Body/Face/Label")->Get<TextLabel>());
      labels.back()->text = "小狗 " + std::to_string(10 + i % 90);
    }
    world.Tick(0.02f);
    Draw();
  }
  void Draw() {
    const View view = world.Get<Drawing>().ScreenView();
    Flat flat(view);
    canvas->Draw(flat);
    benchmark::DoNotOptimize(flat.vertices.data());
  }

  World world;
  Ref<Canvas> canvas = world.Make("Screen")->Add<Canvas>();
  std::vector<Ref<TextLabel>> labels;
};

static void DrawUnchanged(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) screen.Draw();
}
BENCHMARK(DrawUnchanged)->Unit(benchmark::kMicrosecond);

static void MoveEachLetterAndDraw(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) {
    for (const Ref<TextLabel>& label : screen.labels)
      for (Letter& letter : label->Letters())
        for (Vector2& corner : letter.corners) corner.y += 0.01f;
    screen.Draw();
  }
}
BENCHMARK(MoveEachLetterAndDraw)->Unit(benchmark::kMicrosecond);

static void ChangeEachTextAndDraw(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) {
    for (const Ref<TextLabel>& label : screen.labels) label->text = label->text == "小狗 7" ? "小狗 8" : "小狗 7";
    screen.Draw();
  }
}
BENCHMARK(ChangeEachTextAndDraw)->Unit(benchmark::kMicrosecond);

/// Something on the screen comes or goes.
static void TakeInNewAndDraw(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) {
    screen.labels[50]->object->Activate(!screen.labels[50]->object->IsActive());
    screen.Draw();
  }
}
BENCHMARK(TakeInNewAndDraw)->Unit(benchmark::kMicrosecond);

/// Everything but the drawing: hits, events and the widgets' own work.
static void Frame(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) screen.world.Tick(0.02f);
}
BENCHMARK(Frame)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
