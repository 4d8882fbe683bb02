/*
 * Opens the browser page in which a game's script runs, and hands its events on as those of
 * IEnginePage. A load that fails and a page that dies both arrive as Failed, so a listener handles
 * them in one way. Open makes such a page unless SetOpener has put another maker in its place; an
 * empty one brings the browser's back.
 */
#include "base/ProcessState.h"
#include "core/log/Log.h"
#include "games/engineclient/host/IEnginePage.h"
#include "lumen/web/WebPage.h"

namespace Veltro {
namespace {

// A page of one pixel never draws, so its script would have no frames.
constexpr int PageSize = 64;

class EnginePage final : public IEnginePage, public Tracked {
 public:
  EnginePage() {
    page_->Loaded.Add(this, [this](const std::string&, int status) { Loaded.Raise(status); });
    page_->LoadFailed.Add(this, [this](const std::string& why) { Failed.Raise(why); });
    page_->Died.Add(this, [this](const std::string& why) { Failed.Raise(why); });
    page_->MessageReceived.Add(this, [this](const std::string& text) { MessageReceived.Raise(text); });
    page_->Logged.Add([](const std::string& line) { Log::Debug("EnginePage", "{0}", line); });
  }

  void Load(const std::string& address) override { page_->Load(address); }

  void Run(const std::vector<std::string>& calls) override {
    std::string script;
    // Each call has a try of its own, so one that throws doesn't keep the later ones of the batch
    // from running.
    for (const std::string& call : calls) script += "try{" + call + "}catch(e){console.log(String(e))}";
    page_->Run(script + ";0");  // the page's own value may be a promise that never ends
  }

 private:
  const Ref<Lumen::WebPage> page_ = Lumen::WebPage::Open(PageSize, PageSize);
};

std::function<Ref<IEnginePage>()> pageOpener;

const ProcessState usualPages([] { pageOpener = nullptr; });

}  // namespace

Ref<IEnginePage> IEnginePage::Open() { return pageOpener ? pageOpener() : MakeRef<EnginePage>(); }
void IEnginePage::SetOpener(std::function<Ref<IEnginePage>()> opener) { pageOpener = std::move(opener); }

}  // namespace Veltro
