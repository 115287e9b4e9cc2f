#pragma once
#include <functional>
#include <vector>

#include "engine/scene/Component.h"

/// Something that code can listen to. A listener that is gone is skipped and forgotten, so nobody has to withdraw.
template <class... Given>
class Signal {
 public:
  void Listen(Ref<Component> listener, std::function<void(Given...)> call) {
    if (listeners.size() == listeners.capacity()) ForgetGone();  // a signal may hardly ever be given
    listeners.push_back({listener, std::move(call)});
  }

  void operator()(Given... given) {
    ForgetGone();
    for (const Entry& entry : std::vector(listeners))  // a listener may add others
      if (entry.listener) entry.call(given...);
  }

 private:
  struct Entry {
    Ref<Component> listener;
    std::function<void(Given...)> call;
  };
  void ForgetGone() {
    std::erase_if(listeners, [](const Entry& entry) { return !entry.listener; });
  }

  std::vector<Entry> listeners;
};
