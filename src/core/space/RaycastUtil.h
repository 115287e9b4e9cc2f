#pragma once
#include "core/util/Layers.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

/// Casts by purpose. Each sees the layers that matter for it; directions may have any length.
struct RaycastUtil {
  using enum Layers::Number;

  static constexpr uint32_t generalCastMask =
      ~MaskOf(GUILayer, collisionHelperLayer, flyzoneLayer, collisionHelperBodyLayer, triggerLayer,
              collideAndIgnoreRaycastsAndRouting, buildNodeLayer, collideAndIgnoreRaycasts, navmeshBlockerLayer);
  static constexpr uint32_t dogGrabberMask = generalCastMask & ~MaskOf(denInteriorLayer);
  static constexpr uint32_t guiMask = MaskOf(GUILayer);
  static constexpr uint32_t navmeshPipeMask =
      MaskOf(stageLayer, placedPhysicsObjectLayer, navmeshObjectLayer, raycastBlockerLayer);
  static constexpr uint32_t buildNodeCastMask = MaskOf(stageLayer, buildNodeLayer);
  static constexpr uint32_t stageCastMask = MaskOf(stageLayer);
  static constexpr uint32_t objectDraggingMask = navmeshPipeMask | MaskOf(denInteriorLayer);
  static constexpr uint32_t navmeshMask = objectDraggingMask | MaskOf(navmeshBlockerLayer);

  // --- Rays. The nearest hit, or all that the results have room for, in no particular order.

  using Found = std::optional<Hit>;
  using Hits = std::span<Hit>;

  /// All that players and dogs can have to do with.
  static Found GoodRaycast(World& world, Vector3 origin, Vector3 direction, float dist);
  static size_t GoodRaycastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, float dist, Hits results);
  /// However far, and on all layers but the one that casts ignore.
  static size_t GoodRaycastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, Hits results);
  /// What the player's hand can take; nothing while the pointer is over a screen.
  static size_t DogGrabberCastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, float dist, Hits results);
  static size_t BuildNodeCastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, float dist, Hits results);
  /// What a dog has to walk around.
  static Found NavmeshCast(World& world, Vector3 origin, Vector3 direction, float dist);
  static size_t NavmeshCastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, float dist, Hits results);
  /// What a dog cannot look through.
  static Found NavmeshPipeCast(World& world, Vector3 origin, Vector3 direction, float dist);
  static size_t NavmeshPipeCastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, float dist, Hits results);
  static Found StageRaycast(World& world, Vector3 origin, Vector3 direction, float dist);
  static size_t StageRaycastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, float dist, Hits results);

  // --- Boxes on their way. With distance 0 they tell what they stand in.

  static Found GoodBoxcast(World& world, const Box& box, Vector3 direction, Quaternion orient, float dist);
  static size_t GoodBoxCastAllNonAlloc(World& world, const Box& box, Vector3 direction, Quaternion orient, float dist,
                                       Hits results);
  static size_t GoodBoxCastStageAllNonAlloc(World& world, const Box& box, Vector3 direction, Quaternion orient,
                                            float dist, Hits results);
  static Found NavmeshBoxcast(World& world, const Box& box, Vector3 direction, Quaternion orient, float dist);
  static size_t NavmeshBoxcastAllNonAlloc(World& world, const Box& box, Vector3 direction, Quaternion orient,
                                          float dist, Hits results);
  /// Whether a dragged object would stand in something there.
  static bool ObjectDraggingCheckBox(World& world, const Box& box, Quaternion rotation);

  // --- choosing among hits

  /// The hit nearest to a point. It leaves out all that belongs to the objects to ignore, hidden things and, unless
  /// they are allowed, pipes and build nodes.
  static Found GetClosestHitIgnoringObjects(std::span<const Hit> results, Vector3 refPos,
                                            const std::vector<Ref<Object>>& objsToIgnore = {},
                                            bool allowDisabledRenderers = false, bool allowPipes = false);

  // --- Screens. What the pointer meets there, the foremost first, is told by Pointer::Hits in engine/canvas.

  /// Whether the pointer is over a screen in this frame.
  static bool GlobalGUICheck(World& world);
  /// What the player uses when he points at that: the object itself or the nearest one above it that does something.
  static Ref<Object> GivenUIRaycastHitReturnUIElementScenePiece(Ref<Object> hit);
};
