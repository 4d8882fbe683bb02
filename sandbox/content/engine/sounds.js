const Operation = {Play: 0, Stop: 1, Volume: 2, Pause: 3, Resume: 4};

const Fading = .1;  // seconds from full loudness to silence, since a sound that breaks off clicks
const Foreground = new Set(['count', 'fanfare', 'freeSpins']);
const Behind = .3;  // the music's loudness while one of them is heard

export class Sounds {
  #commands = [];
  #playing = new Map();  // by instance
  #next = 1;
  #volume = 1;
  #isMuted = true;  // until the lobby tells

  // What begins twice in one frame is heard once.
  play(name, {loops = false} = {}) {
    const isHeard = ([, other, operation]) => other === name && operation === Operation.Play;
    const instance = this.#next++;
    if (!loops && (this.#isMuted || this.#commands.some(isHeard))) return instance;
    this.#playing.set(instance, {name, loops, strength: 1});
    if (!this.#isMuted) this.#begin(instance);
    return instance;
  }
  stop(instance) {
    const sound = this.#playing.get(instance);
    if (sound) sound.isEnding = true;
  }
  ended(instance) { this.#playing.delete(instance); }

  // What loops goes on once it may be heard again.
  mute(on) {
    if (on === this.#isMuted) return;
    this.#isMuted = on;
    for (const [instance, {loops}] of this.#playing) {
      if (!on) this.#begin(instance);
      else if (loops) this.#commands.push([instance, '', Operation.Stop]);
      else this.#end(instance);
    }
  }
  setVolume(overall) {
    this.#volume = overall;
    for (const instance of this.#playing.keys()) this.#tellVolume(instance);
  }
  hold(on) {
    for (const instance of this.#playing.keys()) {
      this.#commands.push([instance, '', on ? Operation.Pause : Operation.Resume]);
    }
  }

  advance(seconds) {
    const sounds = [...this.#playing.values()];
    const isCovered = sounds.some(({name, isEnding}) => Foreground.has(name) && !isEnding);
    for (const [instance, sound] of this.#playing) {
      const wanted = sound.isEnding ? 0 : sound.name === 'music' && isCovered ? Behind : 1;
      if (sound.strength === wanted) continue;
      const most = seconds / Fading;
      sound.strength += Math.max(-most, Math.min(most, wanted - sound.strength));
      if (sound.strength > 0) this.#tellVolume(instance);
      else this.#end(instance);
    }
  }

  draw(frame) {
    for (const command of this.#commands.splice(0)) frame.sound(...command);
  }

  #begin(instance) {
    const {name, strength, loops} = this.#playing.get(instance);
    this.#commands.push([instance, name, Operation.Play, strength * this.#volume, loops]);
  }
  #end(instance) {
    this.#playing.delete(instance);
    this.#commands.push([instance, '', Operation.Stop]);
  }
  #tellVolume(instance) {
    const {name, strength} = this.#playing.get(instance);
    this.#commands.push([instance, name, Operation.Volume, strength * this.#volume]);
  }
}
