#include "dog/genome/developer/builder/DogBuilderSlider.h"

#include "dog/genome/GeneCodec.h"
#include "dog/genome/GeneMod.h"
#include "engine/canvas/Slider.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(DogBuilderSlider)

static GeneticProperty PropertyOf(const Gene& gene, const char* half) {
  return *ValueOf<GeneticProperty>(gene.key + half);
}

float DogBuilderSlider::Read(MasterDogGene& genome, const Gene& gene) {
  const auto Share = [&](const char* half) {
    return GetFloatFromGeneSequence(genome.GetGeneString(PropertyOf(gene, half), true), 0, 1);
  };
  return gene.plusMinus ? Share("Plus") - Share("Minus") : Share("");
}

void DogBuilderSlider::Write(MasterDogGene& genome, const Gene& gene, float value) {
  if (gene.geneType == GeneType::LOOPED) return GeneMod{PropertyOf(gene, ""), value}.ApplyMod(genome);
  const auto Put = [&](const char* half, float share) {
    const GeneticProperty property = PropertyOf(gene, half);
    const int length = int(genome.GetGeneString(property).size());
    genome.UpdateGeneString(property, GetGeneSequenceFromValues(std::max(share, 0.f), 0, 1, length));
  };
  Put(gene.plusMinus ? "Plus" : "", value);
  if (gene.plusMinus) Put("Minus", -value);
}

void DogBuilderSlider::Edit(Ref<MasterDogGene> genome, const Gene& gene, Callback changed) {
  object->name = gene.key;
  object->Get<KitPiece>()->text = gene.readableName.size() >= 2 ? gene.readableName : gene.key;
  const Ref<Slider> slider = object->GetBelow<Slider>(Include::All);
  slider->lowest = gene.plusMinus ? -1 : 0;
  slider->SetSilently(Read(*genome, gene));
  slider->onChange.push_back({this, [genome, &gene, slider, changed] {
                                Write(*genome, gene, slider->Value());
                                changed();
                              }});
}
