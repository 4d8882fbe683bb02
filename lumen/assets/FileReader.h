#pragma once

#include <map>
#include <string>

#include "lumen/assets/FileContext.h"

namespace Lumen {

// Reads a file that may describe further assets inside its own. References may lead forward and, through
// other files, back; so all of these assets are made before any is filled.
class FileReader : public FileContext {
 public:
  // The whole is what the file becomes. It keeps the assets inside.
  FileReader(std::string path, Asset& whole);

  // Fills the whole.
  void Read(Veltro::JsonValue json);

  Veltro::Ref<Asset> FindAsset(Veltro::JsonValue value, const std::type_info& type) override;

 protected:
  // The place is that of the object or asset that the fields belong to.
  void MakeParts(const Veltro::ClassInfo& info, Veltro::JsonValue fields, const std::string& place);
  void FillParts();

 private:
  struct Part {
    Veltro::Ref<Asset> asset;
    Veltro::JsonValue json;
    std::string place;
  };

  void MakeParts(const Veltro::FieldType& type, Veltro::JsonValue value, const std::string& place);
  Veltro::Ref<Asset> MakePart(Veltro::JsonValue json, const std::type_info& type, const std::string& place);
  void Fill(Asset& asset, Veltro::JsonValue json, const std::string& place);

  Asset& whole_;
  std::map<const void*, Part> parts_;  // in the file's order
};

}  // namespace Lumen
