const Operation = {Play: 0, Stop: 1, Volume: 2, Pause: 3, Resume: 4};

export class Sounds {
  #commands = [];
  #playing = new Map();  // by instance
  #next = 1;
  #volume = 1;
  #isMuted = true;  // until the lobby tells

  play(name, {volume = 1, loops = false} = {}) {
    const instance = this.#next++;
    if (this.#isMuted && !loops) return instance;
    this.#playing.set(instance, {name, volume, loops});
    if (!this.#isMuted) this.#begin(instance);
    return instance;
  }
  stop(instance) {
    if (this.#playing.delete(instance)) this.#commands.push([instance, '', Operation.Stop]);
  }
  ended(instance) { this.#playing.delete(instance); }

  // What loops goes on once it may be heard again.
  mute(on) {
    if (on === this.#isMuted) return;
    this.#isMuted = on;
    for (const [instance, {loops}] of this.#playing) {
      if (!on) this.#begin(instance);
      else if (loops) this.#commands.push([instance, '', Operation.Stop]);
      else this.stop(instance);
    }
  }
  setVolume(overall) {
    this.#volume = overall;
    for (const [instance, {name, volume}] of this.#playing) {
      this.#commands.push([instance, name, Operation.Volume, volume * this.#volume]);
    }
  }
  hold(on) {
    for (const instance of this.#playing.keys()) {
      this.#commands.push([instance, '', on ? Operation.Pause : Operation.Resume]);
    }
  }

  draw(frame) {
    for (const command of this.#commands.splice(0)) frame.sound(...command);
  }

  #begin(instance) {
    const {name, volume, loops} = this.#playing.get(instance);
    this.#commands.push([instance, name, Operation.Play, volume * this.#volume, loops]);
  }
}
