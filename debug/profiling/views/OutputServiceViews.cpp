/*
 * Lists output files and server calls live, one row per entry. Both panels replace the
 * once-a-second update of ToolPanel with an EachFrame of their own: it hands each entry's name and
 * state to a row and then resets the state in the service, so an event is passed on once. The rows
 * turn that event into a colour and fade it over the following frames.
 */
#include "debug/profiling/views/OutputServiceViews.h"

#include "base/Classes.h"
#include "lumen/device/App.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Layout.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(FileOutputView, (ToolRow), (_filePath, _fileSaveAndCloseButton))
DESCRIBE(FileOutputServiceView, (ToolPanel),
         (_clearButton, _persistentDataPathText, _scrollContainer, _fileOutputViewsLayoutGroup,
          _fileOutputViewPrefab))
DESCRIBE(ServerOutputView, (ToolRow), (_url))
DESCRIBE(ServerOutputServiceView, (ToolPanel),
         (_serviceUrlInputField, _testConnectionButton, _resetUrlButton, _clearButton, _scrollContainer,
          _serverOutputViewsLayoutGroup, _serverOutputViewPrefab))

// ---- Files

void FileOutputView::WhenCreated() {
  // Reads the name at the click, because rows are matched to files by position and may have been
  // given another file since.
  _fileSaveAndCloseButton->Clicked.Add(
      this, [this] { FileOutputService::Save(assignedFileName_, FileSaveAction::None); });
}

void FileOutputView::UpdateWithValues(const std::string& fileName, const std::string& filePath, bool isOpen,
                                      std::optional<FileWriteState> writeState) {
  constexpr Lumen::Color paleRed{1, .8f, .8f, 1};
  fileError_ = writeState == FileWriteState::Failure;
  // Sets a colour only for a new event; otherwise EachFrame goes on from the colour there is.
  if (writeState == FileWriteState::Success) _filePath->SetColor(ToolColors::Yellow);
  if (fileError_) _filePath->SetColor(paleRed);
  isOpen_ = isOpen;
  assignedFileName_ = fileName;
  _filePath->SetText(filePath);
  _fileSaveAndCloseButton->SetInteractable(isOpen);
}

void FileOutputView::EachFrame() {
  ToolColors::Approach(*_filePath, isOpen_ ? ToolColors::Green : fileError_ ? ToolColors::Red : Lumen::Black);
}

void FileOutputServiceView::WhenCreated() {
  _clearButton->Clicked.Add(this, &FileOutputService::Reset);
  _persistentDataPathText->SetText(Lumen::App::Paths().Persistent.string());
  // Last, since the base shows its content at once and expects the rest to be ready.
  ToolPanel::WhenCreated();
}

void FileOutputServiceView::EachFrame() {
  ShowRows({_fileOutputViewPrefab, _fileOutputViewsLayoutGroup, _scrollContainer}, fileOutputViews_,
           FileOutputService::Files(), [](FileOutputView& row, const auto& file) {
             FileWriter& writer = *file.second;
             row.UpdateWithValues(file.first, writer.FilePath().string(), writer.IsOpen(), writer.WriteState);
             // Without this the same write would set its colour again in each frame and never
             // fade.
             writer.WriteState = FileWriteState::NoChange;
           });
}

// ---- Messages to the server

void ServerOutputView::UpdateWithValues(const std::string& url, ServerCallStatus status) {
  assignedStatus_ = status;
  // Ready means nothing new, so the target of the last event is kept. A failed call is yellow at
  // first, with red as the target; from the next Ready on, the row fades to red.
  if (status != ServerCallStatus::Ready) {
    _url->SetColor(ToolColors::Yellow);
    targetColor_ = status == ServerCallStatus::InProgress ? ToolColors::Yellow
                   : status == ServerCallStatus::Success  ? Lumen::Black
                                                          : ToolColors::Red;
  }
  _url->SetText(url);
}

void ServerOutputView::EachFrame() {
  if (assignedStatus_ == ServerCallStatus::Ready) ToolColors::Approach(*_url, targetColor_);
}

void ServerOutputServiceView::WhenCreated() {
  const auto showUrl = [this] { _serviceUrlInputField->SetText(ServerOutputService::ServerUrl()); };
  showUrl();
  _serviceUrlInputField->Ended.Add(this, &ServerOutputService::SetServerUrl);
  _testConnectionButton->Clicked.Add(this, &ServerOutputService::TestConnection);
  // Holds its own copy of showUrl, as the local one is gone when a click comes.
  _resetUrlButton->Clicked.Add(this, [showUrl] {
    ServerOutputService::ResetServerUrl();
    showUrl();
  });
  _clearButton->Clicked.Add(this, &ServerOutputService::Reset);
  ToolPanel::WhenCreated();
}

void ServerOutputServiceView::EachFrame() {
  ShowRows({_serverOutputViewPrefab, _serverOutputViewsLayoutGroup, _scrollContainer}, serverOutputViews_,
           ServerOutputService::ServiceCallLogs(), [](ServerOutputView& row, auto& call) {
             row.UpdateWithValues(call.second.Url, call.second.Status);
             call.second.Status = ServerCallStatus::Ready;
           });
}

}  // namespace Veltro
