#include "engine/resources/Device.h"

#include <SDL_locale.h>
#include <SDL_stdinc.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

#include <memory>

std::string Device::Language() {
  const std::unique_ptr<SDL_Locale, void (*)(void*)> preferred(SDL_GetPreferredLocales(), SDL_free);
  if (!preferred || !preferred->language) return "";
  return preferred->country ? std::string(preferred->language) + "-" + preferred->country : preferred->language;
}

bool Device::IsOnline() {
  ifaddrs* first = nullptr;
  if (getifaddrs(&first)) return false;
  const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> all(first, freeifaddrs);
  static constexpr unsigned connected = IFF_UP | IFF_RUNNING;
  for (const ifaddrs* card = first; card; card = card->ifa_next) {
    const int family = card->ifa_addr ? card->ifa_addr->sa_family : AF_UNSPEC;
    const bool hasAddress = family == AF_INET || family == AF_INET6;
    if (hasAddress && (card->ifa_flags & (connected | IFF_LOOPBACK)) == connected) return true;
  }
  return false;
}
