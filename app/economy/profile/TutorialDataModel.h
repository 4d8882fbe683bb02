#pragma once

#include <string>
#include <vector>

#include "games/assets/TextureLibraries.h"

namespace Veltro {

// A tab of the tutorial. The texts are named as in TranslationKeys.
struct TutorialData {
  TextureDefinition Image;
  std::string TabNameKey;
  std::string InformationKey;
  std::string AnalyticsKey;
};

class TutorialDataModel : public Lumen::Asset {
 public:
  static constexpr const char* TutorialDataPath = "Assets/AppAssets/Embedded/Tutorials/Data/Tutorial.asset";

  std::vector<Veltro::TutorialData> TutorialData;
};

}  // namespace Veltro
