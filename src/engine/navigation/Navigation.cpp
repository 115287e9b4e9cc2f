#include "engine/navigation/Navigation.h"

#include "engine/navigation/GroundBuilder.h"
#include "engine/navigation/NavigationShape.h"
#include "engine/scene/Scene.h"

// Things that are farther apart than this, in metres, belong to different places.
static constexpr float gap = 1;

// How long and wide the ground of one place can be, in metres. Its cells must fit into memory.
static constexpr float widest = 1000;

// --- rebuilds

void Navigation::AfterFrame() {
  if (std::exchange(isRequested, false)) PlanPlaces();
  if (planned && !BuildNext()) UsePlanned();
}

void Navigation::RebuildNow() {
  isRequested = false;
  PlanPlaces();
  while (BuildNext()) continue;
  UsePlanned();
}

/// Gathers what stands in the world. Places that are as before keep their ground.
void Navigation::PlanPlaces() {
  struct Group {
    GroundShapes shapes;
    Box bounds;
  };
  std::vector<Group> groups;
  for (const Ref<NavigationShape>& shape : shapes) {
    if (!shape) continue;  // it goes at the end of this frame, and nobody would ask again
    Group group{shape->Shapes()};
    if (group.shapes.IsEmpty()) continue;
    group.bounds = group.shapes.Bounds();
    if (!(std::max(group.bounds.half.x, group.bounds.half.z) < widest / 2)) {
      Log::Error("\"" + shape->object->name + "\" is too large to be ground.");
      continue;
    }
    for (;;) {  // whatever comes near joins, and may bring it near to others
      const Box reach{group.bounds.centre, group.bounds.half + Vector3{gap, gap, gap}};
      const auto near = std::ranges::find_if(groups, [&](const Group& other) { return other.bounds.Meets(reach); });
      if (near == groups.end()) break;
      near->shapes.Add(group.shapes);
      near->bounds = near->bounds.Around(group.bounds);
      group = std::move(*near);
      groups.erase(near);
    }
    groups.push_back(std::move(group));
  }

  std::vector<Place> next;
  for (Group& group : groups) {
    const uint64_t fingerprint = group.shapes.Fingerprint();
    const auto IsSame = [&](const Place& place) { return place.fingerprint == fingerprint; };
    std::vector<Place>& known = planned && std::ranges::any_of(*planned, IsSame) ? *planned : places;
    if (const auto same = std::ranges::find_if(known, IsSame); same != known.end()) {
      next.push_back(*same);
      continue;
    }
    const Vector3 origin = group.bounds.centre;
    group.shapes.MoveBy(-origin);
    next.push_back({fingerprint, group.bounds, origin, std::make_shared<GroundBuilder>(std::move(group.shapes)), {}});
  }
  planned = std::move(next);
}

/// Builds the next piece: one place for one size. False when all are ready.
bool Navigation::BuildNext() {
  for (Place& place : *planned) {
    if (!place.builder) continue;
    place.meshes.push_back(place.builder->Build(bodyRadii[place.meshes.size()]));
    if (place.meshes.size() == sizes) {
      place.builder = nullptr;
      ++buildCount;
    }
    return true;
  }
  return false;
}

void Navigation::UsePlanned() {
  const bool isChanged = !std::ranges::equal(*planned, places, {}, &Place::fingerprint, &Place::fingerprint);
  places = *std::exchange(planned, std::nullopt);
  if (!isChanged) return;
  for (size_t size = 0; size < sizes; ++size) {
    std::vector<GroundMap::Place> grounds;
    for (const Place& place : places) grounds.push_back({place.origin, place.bounds, place.meshes[size]});
    maps[size].SetPlaces(std::move(grounds));
  }
  hasNewLinks = true;
}

// --- links

int Navigation::AddLink(const NavigationLink& link) {
  links[++lastHandle] = link;
  hasNewLinks = true;
  return lastHandle;
}

void Navigation::RemoveLink(int handle) {
  links.erase(handle);
  hasNewLinks = true;
}

// --- questions

const GroundMap& Navigation::MapFor(float bodyRadius) const {
  size_t size = 0;
  while (size + 1 < sizes && bodyRadii[size] < bodyRadius) ++size;
  return maps[size];
}

std::optional<Vector3> Navigation::NearestPoint(Vector3 point, float reach, float bodyRadius) const {
  return MapFor(bodyRadius).NearestPoint(point, reach);
}

std::optional<Vector3> Navigation::NearestEdge(Vector3 point, float bodyRadius) const {
  return MapFor(bodyRadius).NearestEdge(point);
}

void Navigation::UseNewLinks() {
  if (!std::exchange(hasNewLinks, false)) return;
  std::vector<NavigationLink> all;
  for (const auto& [handle, link] : links) all.push_back(link);
  for (size_t size = 0; size < sizes; ++size) maps[size].SetLinks(all, bodyRadii[size]);
}

NavigationPath Navigation::FindPath(Vector3 from, Vector3 to, float bodyRadius) {
  UseNewLinks();
  return MapFor(bodyRadius).FindPath(from, to);
}

bool Navigation::IsPath(Vector3 from, Vector3 to, float bodyRadius) {
  UseNewLinks();
  return MapFor(bodyRadius).IsPath(from, to);
}

float Navigation::AreaAround(Vector3 point, float bodyRadius) const {
  return MapFor(bodyRadius).AreaAround(point);
}
