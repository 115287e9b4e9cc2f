#include "presentation/effects/ParticleBurstCoins.h"

#include "engine/physics/Body.h"

COMPONENT(ParticleBurstCoins)

void ParticleBurstCoins::Created() {
  Random& random = object->world.random;
  for (int i = 0; i < coinNum; ++i) {
    const Ref<Object> coin = object->world.Make(coinBlueprint, object->Position(), object);
    coin->SetRotation(RandomRotation(random));
    const Ref<Body> body = coin->Get<Body>();
    if (!body) continue;
    Vector3 way = RandomRotation(random) * Vector3{0, 0, burstSpeed * random.Between(0.3f, 1)};
    way.y = std::abs(way.y);
    body->SetVelocity(way);
    coinBodyList.push_back(body);
  }
}

void ParticleBurstCoins::EachStep() {
  for (const Ref<Body>& body : coinBodyList)
    if (body) body->AddForce(coinForce);
}

void ParticleBurstCoins::EachFrame() {
  currentTimer += FrameSeconds();
  if (currentTimer >= timer) object->Remove();
}
