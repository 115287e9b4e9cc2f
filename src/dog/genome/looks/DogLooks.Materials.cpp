/*
 * Turns genes into colours and finishes, and these into the materials a dog wears.
 * SetMaterialRanges notes the plain materials first, because the reading methods work from their
 * values and PaintMaterials later replaces the coat's. ReadMaterials stores raw colours and
 * finishes, and PaintMaterials harmonises the colours and passes each through Wear. For ghosts,
 * Wear also notes every material at full strength, and the fading at the end works from those
 * notes.
 */
#include "dog/genome/looks/DogLooks.h"

using enum GeneticProperty;

DogLooks::MaterialRange DogLooks::RangeOf(const Material& material, float mostMetal, float mostGloss) const {
  // A gene may take a channel down to 0 or up to `most`: with a base of 0.3 and a most of 0.9,
  // down by 0.3 or up by 0.6. A base above the most gets no room upwards. Opacity has none at all,
  // and ReadColor keeps it as it is.
  const auto Range = [](Color base, float most) {
    const auto Room = [&](float channel) { return std::max(most - channel, 0.f); };
    return ColorRange{base, {Room(base.r), Room(base.g), Room(base.b), 0}};
  };
  return {.color = material.color,
          .emission = material.emission,
          .metal = material.metal,
          .gloss = material.gloss,
          .colorRange = Range(material.color, defaultColorMax),
          .emissionRange = Range(material.emission, defaultEmissionColorMax),
          .metalMax = mostMetal - material.metal,
          .glossMax = mostGloss - material.gloss};
}

void DogLooks::SetMaterialRanges() {
  bodyMat = RangeOf(*bodyRenderer->materials[0], bodyMatMetallicMax, bodyMatGlossMax);
  bodyPatternMat = RangeOf(*bodyRenderer->materials[1], textureMetallicMax, textureSmoothnessMax);
  legMat = RangeOf(*defaultLegMaterial, legMatMetallicMax, legMatGlossMax);
  noseEarMat = RangeOf(*defaultNoseEarMaterial, noseEarMatMetallicMax, noseEarMatGlossMax);
}

Color DogLooks::ReadColor(GeneticProperty redPlus, Color base, const ColorRange& range) {
  const auto Channel = [&](int i, float own, float less, float more) {
    // Red, green and blue lie two apart in the enum, so its order must not change.
    return own + Gain(GeneticProperty(int(redPlus) + 2 * i), less, more);
  };
  const float r = Channel(0, base.r, range.min.r, range.max.r);
  const float g = Channel(1, base.g, range.min.g, range.max.g);
  return {r, g, Channel(2, base.b, range.min.b, range.max.b), base.a};
}

/// The properties of each material follow each other: metallic, gloss, glow, colour.
DogLooks::Finish DogLooks::ReadFinish(GeneticProperty metallicPlus, const MaterialRange& range) {
  // Counted from the metallic property, gloss is at 2 and the glow's red, green and blue are at 4,
  // 6 and 8.
  const float metal = range.metal + Gain(metallicPlus, range.metal, range.metalMax);
  const float gloss = range.gloss + Gain(GeneticProperty(int(metallicPlus) + 2), range.gloss, range.glossMax);
  return {ReadColor(GeneticProperty(int(metallicPlus) + 4), range.emission, range.emissionRange), metal, gloss};
}

void DogLooks::ReadMaterials() {
  coatFinish = ReadFinish(BodyMetallicPlus, bodyMat);
  // The raw colour is kept, since PaintMaterials and PaintPattern each harmonise the scheme when
  // they draw.
  geneColors.coat = ReadColor(BodyColorRPlus, bodyMat.color, bodyMat.colorRange);
  limbFinish = ReadFinish(LegMetallicPlus, legMat);
  geneColors.limb = ReadColor(LegColorRPlus, legMat.color, legMat.colorRange);
  markFinish = ReadFinish(NoseEarMetallicPlus, noseEarMat);
  geneColors.mark = ReadColor(NoseEarColorRPlus, noseEarMat.color, noseEarMat.colorRange);
}

float DogLooks::OldAge() const {
  // Nothing shows before 0.84 of the age ratio.
  return SmoothShare(ageRatio, 0.84f, 1);
}

/// What a skin sends out by itself. A faint glow lends it a tint, in the measure of its own colour: all random dogs
/// have some of every channel, and would look washed out. A strong one shines as it is.
static Color GlowOf(Color wanted, Color own) {
  // Takes out most of what the channels share. A glow of 0.6, 0.2, 0.2 loses 0.16 from each, and
  // the root then gives tints of about 0.33, 0.1 and 0.1 before the skin's colour weakens them.
  const float grey = 0.8f * std::min({wanted.r, wanted.g, wanted.b});
  // The strongest channel decides for all three, so they change over together.
  const float strong = SmoothShare(std::max({wanted.r, wanted.g, wanted.b}), 0.8f, 0.95f);
  const auto Channel = [&](float channel, float skin) {
    const float tint = 0.5f * std::sqrt(std::max(channel - grey, 0.f)) * Mix(0.3f, 1.f, skin);
    return Mix(tint, 0.55f * channel, strong);
  };
  return {Channel(wanted.r, own.r), Channel(wanted.g, own.g), Channel(wanted.b, own.b), wanted.a};
}

/// Every gene shows a little from its first bit on, and only a lot of it changes the dog's whole look.
void DogLooks::Wear(const std::shared_ptr<Material>& material, Color color, const Finish& finish, Color glow) {
  // Worked out from the colour as passed in, before gloss darkens or pales it.
  const Color own = GlowOf(finish.emission, color);
  // A highlight alone is lost on a pale coat. So a glossy one looks wet and mirrors a little, and a matte one chalky.
  const float wet = SmoothShare(finish.gloss, 0.35f, 0.7f), chalky = 1 - SmoothShare(finish.gloss, 0.08f, 0.28f);
  // Multiplying a colour by itself darkens and deepens it: at full wetness a channel of 0.5
  // becomes 0.375. The 1 leaves opacity alone.
  color = Mix(color, color * Color{color.r, color.g, color.b, 1}, 0.5f * wet);
  material->color = Mix(color, {0.8f, 0.78f, 0.76f, color.a}, 0.35f * chalky);
  material->emission = {glow.r + own.r, glow.g + own.g, glow.b + own.b, own.a};
  // The even part lets each step of the gene show, and the steeper one brings the big change.
  // Together they reach 0.9 at most, which on a dry skin gives a metal of about 0.78.
  const float metal = 0.25f * finish.metal + 0.65f * SmoothShare(finish.metal, 0, 0.65f);
  material->metal = Mix(0.2f * wet, 0.87f, metal);
  // Uses the metal just set, so the line above has to come first.
  material->gloss = Mix(0.66f * SmoothShare(finish.gloss, 0.05f, 0.5f), 0.9f, 0.5f * material->metal);
  // These are the values at full strength. Each call adds an entry, so a material should pass
  // through here once.
  if (isGhost) ghostMats.push_back({material, material->emission, color.a});
}

void DogLooks::PaintMaterials() {
  ColorScheme drawn = geneColors.Harmonised();
  // The oldest dogs go a quarter of the way to white on the coat and half of the way on legs and
  // head.
  drawn.coat = Mix(drawn.coat, {0.93f, 0.91f, 0.89f, drawn.coat.a}, 0.25f * OldAge());
  drawn.limb = Mix(drawn.limb, {0.95f, 0.93f, 0.91f, drawn.limb.a}, 0.5f * OldAge());
  const auto Paint = [&](const std::shared_ptr<Material>& base, const std::shared_ptr<Material>& ghost, Color color,
                         const Finish& finish) {
    // A copy, so other users of the base material keep their look.
    auto own = std::make_shared<Material>(isGhost && ghost ? *ghost : *base);
    // Opacity comes from the material, not from the genes, which is how ghosts stay translucent.
    color.a = own->color.a;
    Wear(own, color, finish, isGhost ? own->emission * color : own->emission);
    return own;
  };
  coat = Paint(bodyRenderer->materials[0], ghostBodyMat, drawn.coat, coatFinish);
  limb = Paint(defaultLegMaterial, ghostFaceMat, drawn.limb, limbFinish);
  mark = Paint(defaultNoseEarMaterial, ghostNoseEarsMat, drawn.mark, markFinish);
  // Has to come after Paint, as it writes into the new limb, and before the renderers are given
  // their materials, as it may replace the coat and mark.
  if (const CheatLooks* cheats = Cheats()) WearChosen(*cheats);
  bodyRenderer->materials[0] = coat;
  for (const Ref<MeshRenderer>& skin : faceHolder->GetAllBelow<MeshRenderer>()) {
    // A renderer without materials needs a first slot to write to.
    skin->materials.resize(std::max<size_t>(skin->materials.size(), 1));
    // The parent's name alone tells the nose from the rest of the head, so renaming that object
    // would paint it like the face.
    skin->materials[0] = skin->object->Parent()->name == "NoseHolder" ? mark : limb;
  }
}

void DogLooks::WearChosen(const CheatLooks& cheats) {
  if (cheats.bodyMat) coat = std::make_shared<Material>(*cheats.bodyMat);  // its creases are the dog's own
  if (cheats.noseEarMat) mark = cheats.noseEarMat;
  if (!cheats.legMat) return;
  // Changes the dog's own copy and so keeps whatever else the material holds, while `mark` above
  // is shared with the developers' material.
  limb->color = cheats.legMat->color;
  limb->emission = cheats.legMat->emission;
  limb->metal = cheats.legMat->metal;
  limb->gloss = cheats.legMat->gloss;
}

void DogLooks::GhostlyAlphaColorShift(float glow) {
  currentGhostlyAlpha = std::clamp(glow, 0.f, 1.f);
  const float lit = currentGhostlyAlpha;
  // Starts from the noted values each time, since scaling the current ones would add up and never
  // come back: an opacity of 0.6 at half glow is 0.3.
  for (const auto& [material, emission, opacity] : ghostMats) {
    material->color.a = opacity * lit;
    material->emission = {emission.r * lit, emission.g * lit, emission.b * lit, emission.a};
  }
}

void DogLooks::RequestGhostlyColorShift(float glow) {
  if (isGhost && glow > currentGhostlyAlpha)
    GhostlyAlphaColorShift(std::min(glow, currentGhostlyAlpha + ghostlyAlphaAttackRate * FrameSeconds()));
}

// The glow fades by itself until the clamp holds it at 0, so whoever wants it to last must keep
// asking.
void DogLooks::EachFrame() {
  if (isGhost && currentGhostlyAlpha > 0)
    GhostlyAlphaColorShift(currentGhostlyAlpha - ghostlyAlphaDecayRate * FrameSeconds());
}
