/*
 * Keeps the list of what is inside a pipe and turns the air round where the list calls for it.
 * Objects join through a gate or, when the stream finds them first, without one; both ways look
 * for the root first, so repeated calls add it once. EachFrame drops those whose box meets no
 * piece any more and takes the others from the entrance stage to the stream.
 */
#include "home/pipes/Pipe.h"
#include "core/objects/ObjectID.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/Tags.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "home/construction/NodeAssociationController.h"
#include "home/pipes/PipePiece.h"
#include "player/hand/ObjectGrabber.h"

static Ref<BoundingBoxComponent> BoxOf(Object& obj) {
  // Adds a box where there is none, so callers use the result untested.
  return obj.GetOrAdd<BoundingBoxComponent>();
}

/// 0 at rest, 1 at the speed at which the air is loudest.
static float SpeedShareOf(const Object& obj) {
  static constexpr float velocityMagnitudeMax = 20;
  const Ref<Body> body = obj.GetBelow<Body>();
  return body ? std::min(body->Velocity().Length() / velocityMagnitudeMax, 1.f) : 0;
}

static void MarkAsIn(Object& obj, Ref<Object> pipe) {
  if (const auto node = obj.Get<NodeAssociationController>()) node->SetCurrentPipe(pipe);
}

void Pipe::Traveller::Hush() const {
  static constexpr float loopFadeoutLen = 0.1f;
  loop.Stop(loopFadeoutLen);
  loopLayer.Stop(loopFadeoutLen);
}

bool Pipe::IsObjectBeingGrabbed(const Object& obj) {
  const auto grabber = GlobalIfAny<ObjectGrabber>();
  return grabber && grabber->GetGrabbedObject().Get() == &obj;
}

bool Pipe::Meets(const Box& box) const {
  return std::ranges::any_of(createdSegments, [&](const Ref<PipePiece>& piece) { return piece->Bounds().Meets(box); });
}

void Pipe::OnObjectInEntrance(Object& newObjectHit, Ref<Collider> gate) {
  const Ref<Object> root = &newObjectHit.Root();
  if (std::ranges::count(objectsInPipe, root, &Traveller::root)) return;
  MarkAsIn(*root, object);
  // Coming in at the outlet turns the flow, even with others inside, so this gate is the inlet
  // from here on, as WatchEntrance expects.
  if (gate == Outlet()) ReverseDirection();

  Sound& sound = object->world.Get<Sound>();
  Traveller& traveller = objectsInPipe.emplace_back(Traveller{root, gate});
  traveller.loop = sound.PlayWith("pipe_entrance_loop", &newObjectHit);
  traveller.loopLayer = sound.PlayWith("pipe_entrance_loop_layer", &newObjectHit);
  // The starting volume is kept because the layer is set to a share of it in later frames; scaling
  // the current volume again and again would fade it out.
  traveller.layerVolume = traveller.loopLayer.Volume();
  traveller.loopLayer.SetVolume(traveller.layerVolume * SpeedShareOf(*root));
}

void Pipe::OnObjectInStream(Object& root, bool movesAgainstIt) {
  if (std::ranges::count(objectsInPipe, &root, &Traveller::root)) return;
  // With others inside, a newcomer has to go along with their stream.
  if (objectsInPipe.empty() && movesAgainstIt) ReverseDirection();
  MarkAsIn(root, object);
  // With the inlet as its gate it does not count as waiting while the flow keeps this way, and it
  // skips the entrance sounds.
  objectsInPipe.push_back({.root = &root, .gate = Inlet(), .isInEntrance = false});
}

void Pipe::EachFrame() {
  const size_t departed = std::erase_if(objectsInPipe, [&](Traveller& traveller) {
    // A root that is gone has no box or bodies to ask, so only its sounds are ended.
    if (!traveller.root) {
      traveller.Hush();
      return true;
    }
    const Box box = BoxOf(*traveller.root)->CurrentBox();
    const bool hasLeft = !Meets(box);
    if (hasLeft) OnObjectRemovedFromPipe(traveller);
    else if (traveller.isInEntrance) WatchEntrance(traveller, box);
    else traveller.timeInOutlet = Outlet()->Bounds().Meets(box) ? traveller.timeInOutlet + FrameSeconds() : 0;
    return hasLeft;
  });
  // Who came to one mouth while others came towards it would walk against the stream for good.
  const auto Waits = [this](const Traveller& traveller) { return WaitsAgainstTheStream(traveller); };
  const auto IsHeld = [this](const Traveller& traveller) { return IsHeldInOutlet(traveller); };
  // all_of holds for an empty list, so without this return an empty pipe would turn round in each
  // frame.
  if (objectsInPipe.empty()) return;
  // Say A came in at the start and B then at the end, which turned the flow: A now sits at the
  // outlet. While B travels the air must stay as it is; once B has left and only such waiting ones
  // remain, the flow turns and takes A in.
  if ((departed > 0 && std::ranges::all_of(objectsInPipe, Waits)) || std::ranges::all_of(objectsInPipe, IsHeld))
    ReverseDirection();
}

bool Pipe::WaitsAgainstTheStream(const Traveller& traveller) const {
  return traveller.gate == Outlet() && traveller.gate->Bounds().Meets(BoxOf(*traveller.root)->CurrentBox());
}

/// What stands before the mouth can stop a dog there. It then turns round to go back, or is too big to get out.
bool Pipe::IsHeldInOutlet(const Traveller& traveller) const {
  // The time falls back to 0 in a frame without contact with the outlet, so the three seconds must
  // be unbroken.
  static constexpr float patience = 3;  // seconds
  return traveller.timeInOutlet > patience && traveller.root->tag == Tags::DOG;
}

void Pipe::WatchEntrance(Traveller& traveller, const Box& box) const {
  traveller.loopLayer.SetVolume(traveller.layerVolume * SpeedShareOf(*traveller.root));
  // What a hand still holds stays in the entrance stage, so the suction sound waits for its
  // release.
  if (Inlet()->Bounds().Meets(box) || IsObjectBeingGrabbed(*traveller.root)) return;
  traveller.isInEntrance = false;
  traveller.Hush();
  object->world.Get<Sound>().PlayAt("pipe_entrance_suction", box.centre);
}

void Pipe::OnObjectRemovedFromPipe(const Traveller& traveller) const {
  MarkAsIn(*traveller.root, nullptr);
  traveller.Hush();
  const std::vector<Ref<Body>> bodies = traveller.root->GetAllBelow<Body>();
  // With the default factor of 0.4, something at 25 m/s comes out at 10.
  for (const Ref<Body>& body : bodies) body->SetVelocity(body->Velocity() * pipeExitVelocityMod);
  if (bodies.empty()) return;
  Sound& sound = object->world.Get<Sound>();
  // The share is taken after the slowing above: 20 m/s in the pipe became 8, which is a share of
  // 0.4 and a volume of 0.7.
  if (IsObjectBeingGrabbed(*traveller.root))
    sound.PlayAt("pipe_exit_pullout", bodies[0]->Position(), {.volume = Mix(0.5f, 1.f, SpeedShareOf(*traveller.root))});
  else sound.PlayAt("pipe_exit_suction", bodies[0]->Position());
}

void Pipe::Evacuate() {
  static constexpr Vector3 holeInWall{0.6f, 0.6f, 0.6f};  // which is about to be closed
  std::vector<Ref<Object>> inside = ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::ALL);
  // The list is emptied at once, and travellers that the registry did not name join the
  // candidates.
  for (const Traveller& traveller : std::exchange(objectsInPipe, {})) {
    traveller.Hush();
    if (!traveller.root) continue;
    MarkAsIn(*traveller.root, nullptr);
    if (!std::ranges::count(inside, traveller.root)) inside.push_back(traveller.root);
  }
  for (const Ref<Object>& obj : inside) {
    const Ref<BoundingBoxComponent> box = BoxOf(*obj);
    // Placed objects stay where they are. The box is enlarged so that something standing in the
    // opening, just clear of the pieces, is moved too.
    if (obj->Get<PlacedObjectID>() || !Meets({box->GetBoxCenter(), box->GetBoxSize() + holeInWall})) continue;
    const std::optional<uint64_t> room = box->GetRoomUID(false);
    if (!room) continue;
    box->MoveInsideRoom(*room);
    box->MoveToGoodLocation(room);
    // Otherwise they would keep the speed of the stream in their new place.
    for (const Ref<Body>& body : obj->GetAllBelow<Body>()) body->SetVelocity({});
  }
}
