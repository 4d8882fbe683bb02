const Retry = 1000;
const Patience = 15000;

// The game's server.
export class Server {
  constructor(address, player) {
    this.address = address;
    this.player = player;
    this.isLost = false;
  }

  // Repeats the same call until there is an answer. Whoever waits for "answer" or "refusal" looks for them
  // in his frames, so that a paused game hears nothing.
  ask(path, values = {}) {
    const call = {};
    this.#repeat(call, this.address + path, JSON.stringify({...this.player, ...values}));
    return call;
  }

  async #repeat(call, address, body) {
    while (!call.answer && !call.refusal) {
      try {
        const answer = await fetch(address, {
          method: 'POST',
          headers: {'Content-Type': 'application/json'},
          body,
          signal: AbortSignal.timeout(Patience),
        });
        if (answer.status >= 500) throw new Error(answer.statusText);
        const values = await answer.json();
        this.isLost = false;
        call[answer.ok ? 'answer' : 'refusal'] = values;
      } catch {
        this.isLost = true;
        await new Promise(resolve => setTimeout(resolve, Retry));
      }
    }
  }
}
