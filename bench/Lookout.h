#pragma once
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <csignal>
#include <cstdlib>
#include <ctime>
#include <map>
#include <string>
#include <vector>

#include "ThreadTime.h"

/// Looks 2,000 times a second at what the thread that made it is doing.
class Lookout {
 public:
  Lookout() {
    glances.reserve(20000);
    Look();  // the first time it loads what it needs
    std::signal(SIGUSR1, [](int) { Look(); });
    sigevent event{};
    event.sigev_notify = SIGEV_THREAD_ID;
    event.sigev_signo = SIGUSR1;
    event._sigev_un._tid = int(syscall(SYS_gettid));
    timer_create(CLOCK_MONOTONIC, &event, &timer);
    const itimerspec often{{0, 500'000}, {0, 500'000}};
    timer_settime(timer, 0, &often, nullptr);
  }
  ~Lookout() { timer_delete(timer); }

  void Forget() {
    glances.clear();
    spent = 0;
  }
  /// The milliseconds that looking itself has taken since then.
  double Spent() const { return spent; }

  /// The innermost functions that were under way in at least half of the glances since then.
  std::string Explain() {
    const std::vector<Glance> taken(glances.begin(), glances.end());
    struct Seen {
      size_t times = 0, depth = 0;
    };
    std::map<std::string, Seen> functions;
    for (const Glance& glance : taken) {
      std::map<std::string, size_t> here;
      for (int i = 0; i < glance.count; ++i) here.try_emplace(NameOf(glance.callers[i]), glance.count - i);
      for (const auto& [name, depth] : here) functions[name].times++, functions[name].depth += depth;
    }
    std::vector<std::pair<size_t, std::string>> common;  // by depth
    for (const auto& [name, seen] : functions)
      if (!name.empty() && seen.times * 2 >= taken.size()) common.push_back({seen.depth / seen.times, name});
    std::ranges::sort(common, std::greater());
    std::string text;
    for (size_t i = 0; i < common.size() && i < 4; ++i) text += (i ? " < " : "") + common[i].second;
    return text;
  }

 private:
  struct Glance {
    std::array<void*, 64> callers;  // the innermost first
    int count;
  };

  static void Look() {
    if (glances.size() == glances.capacity()) return;
    const double start = BusyMilliseconds();
    Glance& glance = glances.emplace_back();
    glance.count = backtrace(glance.callers.data(), int(glance.callers.size()));
    spent += BusyMilliseconds() - start;
  }

  /// Without what it takes and gives. Empty for what the library keeps to itself, and for what is not ours.
  static const std::string& NameOf(void* address) {
    static std::map<void*, std::string> known;
    const auto [entry, isNew] = known.try_emplace(address);
    if (isNew) entry->second = FindName(address);
    return entry->second;
  }
  static std::string FindName(void* address) {
    Dl_info info;
    if (!dladdr(address, &info) || !info.dli_sname) return "";
    char* plain = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr);
    std::string name = plain ? plain : "";
    std::free(plain);
    name.resize(std::min(name.find('('), name.size()));
    return name.find("std::") == name.npos ? name : "";
  }

  static inline std::vector<Glance> glances;
  static inline double spent = 0;
  timer_t timer{};
};
