#pragma once
#include <memory>

#include "engine/scene/Routine.h"

/// A call that is only made as long as `owner` is there: for a component that hands out calls of its own.
///
///   door->Open(IfHere(this, [this] { LookInside(); }));
inline Callback IfHere(Ref<Referable> owner, Callback call) {
  return [owner, call = std::move(call)] {
    if (owner) call();
  };
}

/// A call that is passed on when it, or copies of it, have come `count` times: when all of several things are done.
inline Callback AfterCalls(size_t count, Callback done) {
  return [left = std::make_shared<size_t>(count), done = std::move(done)] {
    if (*left > 0 && --*left == 0) done();
  };
}
