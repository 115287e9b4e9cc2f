#include <cstring>

#include "engine/base/Log.h"
#include "engine/drawing/gl/Picture.h"
#include "persistence/records/AnyRecord.h"
#include "persistence/records/BinaryRecords.h"
#include "persistence/records/SaveFile.h"

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t largest);

// A world object holds records of nearly all kinds, and is small enough to be read thousands of times a second.
using Record = SaveableTaggedObject;

/// Begins with whole records and damages them.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t largest, unsigned seed) {
  if (size > 100) return LLVMFuzzerMutate(data, size, largest);
  const std::string bytes = ToBinary(AnyRecord<Record>(seed)).substr(0, largest);
  std::memcpy(data, bytes.data(), bytes.size());
  return bytes.size();
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Log::isPrinted = false;
  const auto object = FromBinary<Record>({reinterpret_cast<const char*>(data), size});
  if (!object) return 0;
  const std::string kept = ToBinary(*object);
  const auto again = FromBinary<Record>(kept);
  if (!again || ToBinary(*again) != kept) __builtin_trap();
  if (object->core && object->core->thumbSet && object->core->thumbSet->defaultPortrait)
    object->core->thumbSet->defaultPortrait->texture.Load();
  return 0;
}
