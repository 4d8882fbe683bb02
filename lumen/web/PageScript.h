#pragma once

#include <string_view>

namespace Lumen {

// What each page gets before its own scripts: app.post(text), app.onmessage, and an eye on its links. All
// that a task posts leaves together, ["text", ["link"]], since single calls are slow. What is no web address
// is a link to the app, which decides whether it is one.
inline constexpr std::string_view PageScript = R"js((() => {
  const send = window.tellApp;
  if (!send) return;
  delete window.tellApp;
  let waiting = [];
  const flush = () => {
    if (!waiting.length) return;
    const all = waiting;
    waiting = [];
    send(JSON.stringify(all));
  };
  const channel = new MessageChannel();
  channel.port1.onmessage = flush;
  const app = {
    post(text) {
      if (waiting.push(String(text).toWellFormed()) === 1) channel.port2.postMessage(0);
    },
    onmessage: null,
  };
  window.app = app;  // a page may have something else of this name
  Object.defineProperty(window, 'hearApp', {value: (all) => {
    for (const text of all) {
      try {
        if (app.onmessage) app.onmessage(text);
      } catch (error) {
        console.error(error);
      }
    }
  }});
  navigation.addEventListener('navigate', (event) => {
    const address = event.destination.url;
    if (!event.cancelable || /^(https?|about|blob|data|javascript):/i.test(address)) return;
    event.preventDefault();
    waiting.push([address]);
    flush();
  });
  for (const end of ['load', 'pagehide']) addEventListener(end, flush);
})())js";

}  // namespace Lumen
