import {knobAt} from './cabinet.js';
import {grouped} from './letters.js';
import {tell} from './messages.js';
import {Reels, Wins} from './reels.js';

// Seconds
const LeastTurning = .6;
const BeforeRecovery = 2;  // until the lobby has opened its screen
const Announcement = 2.2;
const Notice = 2;
const AutoPlayPause = .5;
const Counting = 1.2;
const BigCounting = 4;

const TooFewCoins = 4005;  // to the server; the lobby has codes of its own
export const Errors = {TooFewCoins: 5009, Refused: 5018};

// Bets, rounds, and what the lobby hears of them. Time passes only in "advance".
export class Game {
  constructor(query, rules, server, sounds, cabinet) {
    this.rules = rules;
    this.server = server;
    this.sounds = sounds;
    this.cabinet = cabinet;
    this.reels = new Reels(rules, sounds);

    this.bets = JSON.parse(query.get('bets'));
    this.balance = Number(query.get('balance'));
    this.lowest = Number(query.get('minBetLevel'));
    this.highest = Number(query.get('maxBetLevel'));
    this.level = this.#within(Number(query.get('betIndex')));
    this.won = 0;
    this.isEnabled = true;
    this.isAutomatic = false;
    this.showsPays = false;
    this.hasLostServer = false;
    this.waits = 0;  // until the routine's next step
    this.idle = 0;   // since the last round
  }

  get stake() { return this.bets[this.level] * this.rules.multiplier; }
  get isPlaying() { return this.routine !== undefined; }

  // ---- What the player and the lobby do

  canPress(knob) {
    if (!this.isEnabled || (this.isPlaying && knob !== 'auto')) return false;
    if (knob === 'minus') return this.#within(this.level - 1) !== this.level;
    if (knob === 'plus' || knob === 'most') return this.#within(this.level + 1) !== this.level;
    return true;
  }

  // A knob counts when the finger leaves it where it went down.
  touch(isDown, place) {
    const knob = knobAt(place);
    const held = this.held;
    this.held = isDown && this.canPress(knob) ? knob : undefined;
    if (this.held) this.sounds.play('press');
    if (isDown || held !== knob || !this.canPress(knob)) return;
    if (this.showsPays && knob !== 'spin') this.showPays(false);
    else if (knob) this.#press(knob);
  }

  #press(knob) {
    const actions = {
      pays: () => this.showPays(true),
      minus: () => this.setLevel(this.level - 1),
      plus: () => this.setLevel(this.level + 1),
      most: () => this.setLevel(this.bets.length - 1),
      auto: () => this.setAutomatic(!this.isAutomatic),
      spin: () => this.spin(),
    };
    actions[knob]();
  }

  spin() {
    if (!this.canPress('spin')) return;
    if (this.showsPays) this.showPays(false);
    if (this.balance >= this.stake) return this.#begin(this.#play());
    tell('balanceInsufficient', {balance: this.balance, stake: this.stake});
    this.setAutomatic(false);
    this.cabinet.tellNews({text: `${grouped(this.balance)}/${grouped(this.stake)}`}, Notice);
  }

  setLevel(level) {
    this.level = this.#within(level);
    tell('stakeChanged', {stake: this.stake});
  }
  setLimits(lowest, highest) {
    this.lowest = lowest;
    this.highest = highest;
    if (this.#within(this.level) !== this.level) this.setLevel(this.level);
  }
  setAutomatic(on) {
    if (on === this.isAutomatic) return;
    this.isAutomatic = on;
    tell('autoPlayToggled', {enabled: on});
  }
  showPays(on) {
    this.showsPays = on;
    tell('notifyGameRulesActive', {activeState: on});
  }

  // Below 0, the lobby sets no limit.
  #within(level) {
    const last = this.bets.length - 1;
    const highest = this.highest < 0 ? last : Math.min(this.highest, last);
    return Math.max(Math.min(level, highest), Math.min(Math.max(this.lowest, 0), highest));
  }

  // ---- Rounds: routines that yield the seconds until their next step, or 0 for the next frame

  #begin(routine) {
    this.routine = routine;
    this.waits = 0;
    this.#step(0);
  }

  #step(seconds) {
    this.waits -= seconds;
    while (this.routine && this.waits <= 0) {
      const {done, value} = this.routine.next();
      if (done) this.routine = undefined;
      else if (value) this.waits += value;
      else return void (this.waits = 0);
    }
  }

  *#play() {
    const stake = this.stake;
    tell('playStarted');
    tell('roundStarted', {wager: stake});
    this.balance -= stake;
    this.#startReels();
    const id = `${Date.now()}-${Math.random().toString(36).slice(2)}`;
    const call = this.server.ask('/spin', {round: id, stake});
    yield LeastTurning;
    while (!call.answer && !call.refusal) yield 0;
    if (call.refusal) return yield* this.#fail(call.refusal);
    const {round} = call.answer;
    tell('serverResponse', {api: 'process_spin', data: {body: call.answer}});
    tell('roundEnded', {wager: stake, win: round.win});
    yield* this.#present(round);
    this.balance += round.win;
    this.#end(round);
  }

  // A round that was booked before it had been shown. Its win is in the balance already.
  *#recover(round) {
    yield BeforeRecovery;
    tell('playStarted');
    this.#startReels();
    yield LeastTurning;
    yield* this.#present(round);
    this.#end(round);
  }

  // The reels turn until the lobby ends the game.
  *#fail({code, message = ''}) {
    tell('error', {code: code === TooFewCoins ? Errors.TooFewCoins : Errors.Refused, message, fatal: true});
    for (;;) yield 0;
  }

  #startReels() {
    this.won = 0;
    this.cabinet.news = undefined;
    this.reels.start();
    this.cabinet.sign.push(.12);
  }

  *#present({stake, spins: [first, ...free]}) {
    yield* this.reels.stopAt(first);
    yield* this.#count(new Wins(this.rules, first, stake));
    if (!free.length) return;

    const {symbol} = this.rules.free;
    const before = this.won;
    tell('featureStarted');
    this.reels.wins = undefined;
    this.reels.glowing = this.rules.placesOf(symbol, first);
    yield* this.#announce('free_spins', {symbol, text: '×' + free.length});
    for (const [index, stops] of free.entries()) {
      this.freeSpin = `${index + 1}/${free.length}`;
      this.reels.start();
      yield LeastTurning;
      yield* this.reels.stopAt(stops);
      yield* this.#count(new Wins(this.rules, stops, stake));
      while (this.cabinet.news) yield 0;  // of a big win
    }
    this.freeSpin = undefined;
    tell('featureEnded');
    yield* this.#announce('win', {text: grouped(this.won - before)});
  }

  *#announce(sound, news) {
    this.sounds.play(sound);
    this.cabinet.tellNews(news, Announcement);
    yield Announcement;
  }

  *#count(wins) {
    yield .15;  // the last reel is heard to stop
    if (!wins.sum) return;
    this.reels.wins = wins;
    this.cabinet.sign.push(wins.isBig ? .5 : .15);
    this.sounds.play(wins.isBig ? 'fanfare' : 'win', {volume: .8});
    const ringing = this.sounds.play('counting', {loops: true, volume: .6});
    const before = this.won;
    const lasts = wins.isBig ? BigCounting : Counting;
    for (let isCounted = false; !isCounted;) {
      yield 0;
      isCounted = wins.time >= lasts;
      this.won = before + (isCounted ? wins.sum : Math.floor(wins.sum * wins.time / lasts));
      if (wins.isBig) this.cabinet.tellNews({text: grouped(this.won), rains: true}, 1);
    }
    this.sounds.stop(ringing);
  }

  // No other one begins until the lobby has seen to it.
  #end(round) {
    this.isEnabled = false;
    this.idle = 0;
    tell('roundPresented');
    tell('playEnded');
    this.server.ask('/seen', {round: round.id});
  }

  // ---- Time

  // With a round that hasn't been seen to its end, if there is one.
  start({speed = 1, round}) {
    this.speed = speed;
    if (round) tell('recoveryStarted');
    tell('loaded', {success: true});
    this.sounds.play('water', {loops: true, volume: .25});
    if (!round) return;
    tell('roundStarted', {wager: round.stake});
    tell('roundEnded', {wager: round.stake, win: round.win});
    tell('recoveryEnded', {success: true});
    this.#begin(this.#recover(round));
  }

  advance(seconds) {
    if (this.server.isLost !== this.hasLostServer) {
      this.hasLostServer = this.server.isLost;
      tell(this.hasLostServer ? 'connectionDropped' : 'connectionRecovered');
    }
    this.cabinet.advance(seconds);
    this.reels.advance(seconds * this.speed);
    this.#step(seconds * this.speed);
    if (this.isPlaying || !this.isEnabled) return;
    this.idle += seconds;
    if (this.isAutomatic && this.idle > AutoPlayPause) this.spin();
  }
}
