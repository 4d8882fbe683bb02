#pragma once

#include <optional>
#include <string>

#include "debug/profiling/FileOutputService.h"
#include "debug/profiling/ServerOutputService.h"
#include "debug/profiling/ToolPanel.h"

namespace Lumen {
class InputField;
class PlainLabel;
}  // namespace Lumen

namespace Veltro {

// Its colour tells what has last happened: a save flashes and fades to black, or to green while the file is
// open, and a failure fades to red.
class FileOutputView final : public ToolRow {
 public:
  Lumen::Handle<Lumen::PlainLabel> _filePath;
  Lumen::Handle<Lumen::Button> _fileSaveAndCloseButton;

  void UpdateWithValues(const std::string& fileName, const std::string& filePath, bool isOpen,
                        std::optional<FileWriteState> writeState);

 private:
  void WhenCreated() override;
  void EachFrame() override;

  std::string assignedFileName_;
  bool isOpen_ = false;
  bool fileError_ = false;
};

class FileOutputServiceView final : public ToolPanel {
 public:
  Lumen::Handle<Lumen::Button> _clearButton;
  Lumen::Handle<Lumen::PlainLabel> _persistentDataPathText;
  Lumen::Handle<Lumen::RectTransform> _scrollContainer;
  Lumen::Handle<Lumen::Layout> _fileOutputViewsLayoutGroup;
  Lumen::Handle<Lumen::Object> _fileOutputViewPrefab;

 private:
  void WhenCreated() override;
  void EachFrame() override;

  std::vector<Lumen::Handle<FileOutputView>> fileOutputViews_;
};

// Yellow while the message is on its way. Then it fades to black, or to red.
class ServerOutputView final : public ToolRow {
 public:
  Lumen::Handle<Lumen::PlainLabel> _url;

  void UpdateWithValues(const std::string& url, ServerCallStatus status);

 private:
  void EachFrame() override;

  ServerCallStatus assignedStatus_ = ServerCallStatus::Ready;
  Lumen::Color targetColor_ = Lumen::Black;
};

class ServerOutputServiceView final : public ToolPanel {
 public:
  Lumen::Handle<Lumen::InputField> _serviceUrlInputField;
  Lumen::Handle<Lumen::Button> _testConnectionButton;
  Lumen::Handle<Lumen::Button> _resetUrlButton;
  Lumen::Handle<Lumen::Button> _clearButton;
  Lumen::Handle<Lumen::RectTransform> _scrollContainer;
  Lumen::Handle<Lumen::Layout> _serverOutputViewsLayoutGroup;
  Lumen::Handle<Lumen::Object> _serverOutputViewPrefab;

 private:
  void WhenCreated() override;
  void EachFrame() override;

  std::vector<Lumen::Handle<ServerOutputView>> serverOutputViews_;
};

}  // namespace Veltro
