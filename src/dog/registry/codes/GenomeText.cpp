/*
 * Packs genome strings of "0", "1" and "|" into short text and unpacks them again. Encoding looks
 * at the next character to choose one of three kinds of symbol, whose alphabets do not overlap, so
 * decoding can tell from one character what follows. Trait strings take the same path after their
 * letters are exchanged for bits, and PackGenes and UnpackGenes apply both to a stored dog.
 */
#include "dog/registry/codes/GenomeText.h"

#include <algorithm>
#include <array>
#include <cstdio>

#include "dog/genome/GeneCodec.h"
#include "engine/base/Log.h"

/// A "|" and what may follow it. The letters from G on stand for them in this order; saves and codes depend on it.
static constexpr std::array<std::string_view, 13> separatorSequences{"|",   "|0",  "|1",  "||",  "|00", "|01", "|0|",
                                                                     "|10", "|11", "|1|", "||0", "||1", "|||"};
static constexpr size_t longestRun = 20;  // bits that are packed at once

// "000101|01" becomes "c5L": three zeros, binary 101, and the sixth separator sequence. Text with
// other characters gives an empty string.
std::string GeneticEncode(std::string_view bits) {
  if (bits.find_first_not_of("01|") != bits.npos) {
    Log::Error("This is no genome to pack: " + std::string(bits.substr(0, 40)));
    return "";
  }
  std::string text;
  const auto Take = [&](size_t length) {
    const std::string_view taken = bits.substr(0, std::min(length, longestRun));
    bits.remove_prefix(taken.size());
    return taken;
  };
  while (!bits.empty())
    if (bits[0] == '|') {
      // The table holds every sequence of up to three characters that starts with "|", so the
      // search always succeeds. The shorter ones occur only at the end of a genome.
      text += char('G' + (std::ranges::find(separatorSequences, Take(3)) - separatorSequences.begin()));
    } else if (bits[0] == '0') {
      text += char('a' + Take(bits.find_first_not_of('0')).size() - 1);
    } else {
      // A group starts with a 1, so no leading zeros get lost in the number. It ends before a "|",
      // at the end, or after 20 bits, which are exactly five digits.
      char digits[9];
      std::snprintf(digits, sizeof digits, "%X", unsigned(GetNumberFromBits(Take(bits.find('|')))));
      text += digits;
    }
  return text;
}

std::optional<std::string> GeneticDecode(std::string_view text) {
  constexpr std::string_view digits = "0123456789ABCDEF";
  std::string bits;
  while (!text.empty()) {
    const char symbol = text[0];
    size_t length = 1;
    if (symbol >= 'a' && symbol <= 'z') {
      bits.append(symbol - 'a' + 1, '0');
    } else if (symbol >= 'G' && symbol < char('G' + separatorSequences.size())) {
      bits += separatorSequences[symbol - 'G'];
    } else {
      // At most five digits form a group, as in encoding; otherwise two full groups in a row would
      // merge into one number.
      length = std::min({text.find_first_not_of(digits), text.size(), longestRun / 4});
      if (length == 0) return std::nullopt;
      int number = 0;
      for (const char digit : text.substr(0, length)) number = number * 16 + int(digits.find(digit));
      bits += GetBitsFromNumber(number, 1);
    }
    text.remove_prefix(length);
  }
  return bits;
}

static std::string Exchange(std::string text, char a, char forA, char b, char forB) {
  for (char& c : text) c = c == a ? forA : c == b ? forB : c;
  return text;
}

std::string EncodeTraits(std::string_view letters) {
  return GeneticEncode(Exchange(std::string(letters), 'a', '0', 'A', '1'));
}

std::optional<std::string> DecodeTraits(std::string_view text) {
  const std::optional<std::string> bits = GeneticDecode(text);
  return bits ? std::optional(Exchange(*bits, '0', 'a', '1', 'A')) : std::nullopt;
}

void PackGenes(SaveableDogGene& gene) {
  if (!gene.dogGene.empty()) gene.dogGeneEncoded = GeneticEncode(gene.dogGene);
  if (!gene.domRecGene.empty()) gene.domRecGeneEncoded = EncodeTraits(gene.domRecGene);
  gene.dogGene.clear();
  gene.domRecGene.clear();
}

void UnpackGenes(SaveableDogGene& gene) {
  const auto Unpack = [](std::string& packed, std::string& plain, auto decode) {
    // Without packed genes the plain ones stay as they are, so a record that is already unpacked
    // passes through unchanged.
    if (packed.empty()) return;
    if (const auto text = decode(packed)) plain = *text;
    else Log::Error("These genes cannot be unpacked: " + packed.substr(0, 40));
    packed.clear();
  };
  Unpack(gene.dogGeneEncoded, gene.dogGene, GeneticDecode);
  Unpack(gene.domRecGeneEncoded, gene.domRecGene, DecodeTraits);
}
