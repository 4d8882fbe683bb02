/*
 * Answers IApplicationConfigurationModel from a copy of the configuration that WhenCreated takes.
 * The offsets come from the designer's fields in either case, and the scale factor follows one
 * frame later.
 */
#pragma once

#include "framework/app/ApplicationConfigurationStorage.h"
#include "framework/app/IApplicationConfigurationModel.h"
#include "lumen/scene/Component.h"

namespace Lumen {
class Canvas;
}

namespace Veltro {

// The packaged configuration among the models. In a build without one, the designer's values count.
class ApplicationConfigurationModel : public Lumen::Component, public IApplicationConfigurationModel {
 public:
  static constexpr int CreationOrder = -30;  // other models read it while they are initialised

  // The build number, environment and host given here count only when no configuration was
  // packaged.
  std::string _buildNumber;
  EnvironmentType _environment = EnvironmentType::Staging;
  std::string _ebrixHost;
  Lumen::Handle<Lumen::Canvas> _canvas;
  float _gameXOffset = 156;
  float _gameYOffset = -55;

  // Nothing is left to do here, as WhenCreated has filled the model.
  void Initialize(IModelLocator&, const Ref<IVeltroContext>&) override {}

  bool Automation() const override { return configuration_.Automation; }
  std::string EbrixVersionNumber() const override { return configuration_.EbrixVersion; }
  std::string VersionNumber() const override { return configuration_.ApplicationVersion; }
  std::string BuildNumber() const override { return configuration_.BuildNumber; }
  bool BuildNumberEnabled() const override { return configuration_.BuildNumberEnabled; }
  std::string EbrixHost() const override { return configuration_.EbrixHost; }
  float CanvasScaleFactor() const override { return canvasScaleFactor_; }
  float GameXOffset() const override { return _gameXOffset; }
  float GameYOffset() const override { return _gameYOffset; }
  EnvironmentType Environment() const override { return configuration_.Environment; }

 protected:
  void WhenCreated() override;

 private:
  Lumen::Routine ReadScaleFactor();

  // Later changes to the shared storage don't show here, since it was copied.
  ApplicationConfigurationStorage configuration_;
  // Stays 0 until ReadScaleFactor has gone on after its frame, so whoever divides by it must wait.
  float canvasScaleFactor_ = 0;
};

}  // namespace Veltro
