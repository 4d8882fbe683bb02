/*
 * Loads "txt" files, taking their bytes unchanged as the text's content.
 */
#include "lumen/assets/TextFile.h"

#include "lumen/assets/AssetKind.h"

namespace Lumen {

const AssetKind text("txt", typeid(TextFile), [](const AssetFile& file) -> Veltro::Ref<Asset> {
  return Veltro::MakeRef<TextFile>(std::string(file.Bytes));
});

}  // namespace Lumen
