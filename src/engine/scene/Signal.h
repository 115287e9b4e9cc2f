#pragma once
#include <functional>
#include <vector>

#include "engine/scene/Component.h"

/// Something that code can listen to. A listener that is gone is skipped and forgotten, so nobody has to withdraw.
template <class... Given>
class Signal {
 public:
  void Listen(Ref<Component> listener, std::function<void(Given...)> call) {
    listeners.push_back({listener, std::move(call)});
  }

  void operator()(Given... given) {
    std::erase_if(listeners, [](const Entry& entry) { return !entry.listener; });
    for (const Entry& entry : std::vector(listeners))  // a listener may add others
      if (entry.listener) entry.call(given...);
  }

 private:
  struct Entry {
    Ref<Component> listener;
    std::function<void(Given...)> call;
  };
  std::vector<Entry> listeners;
};
