import {knobAt} from './cabinet.js';
import {tell} from './messages.js';
import {Reels, Wins, isBig} from './reels.js';

// Seconds
const LeastTurning = .6;
const BeforeRecovery = 2;  // until the lobby has opened its screen
const Announcement = 2;
const Notice = 2;
const Afterglow = 1;  // of a big win
const SumTime = .5;   // of a win between free spins
const AutoPlayPause = .5;
const Booking = 1;
const Patience = 60;  // with a server that doesn't answer

const MostHurries = 2;  // to the stop and to the sum, however often a waiting player presses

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
    this.waits = 0;          // until the routine's next step
    this.idle = 0;           // since the last round
    this.marks = 0;          // stops, sums and announcements that the round has passed
    this.isHeld = false;     // until the server has answered
    this.silence = 0;        // for which it has been held
    this.hurries = 0;        // presses that have yet to lead to a mark
  }

  get stake() { return this.bets[this.level] * this.rules.multiplier; }
  get isPlaying() { return this.routine !== undefined; }
  // What the round's free spins have won, if it has any.
  get freeWin() { return this.wonBefore === undefined ? undefined : this.won - this.wonBefore; }

  // ---- What the player and the lobby do

  canPress(knob) {
    if (!this.isEnabled || ((this.isPlaying || this.isAutomatic) && knob !== 'auto')) return false;
    if (knob === 'minus') return this.#within(this.level - 1) !== this.level;
    if (knob === 'plus' || knob === 'most') return this.#within(this.level + 1) !== this.level;
    return true;
  }
  // Whether a press on it does something, now or as soon as the lobby has booked the round that was shown.
  isAlive(knob) {
    if (this.isAutomatic) return knob === 'auto';
    const isBooked = this.isEnabled || this.idle > Booking;
    return this.canPress(knob) || (knob === 'spin' && this.canHurry) ||
      (!isBooked && ['spin', 'auto'].includes(knob));
  }

  // A knob counts when the finger leaves it where it went down. Any other touch hurries the round at once.
  touch(isDown, place) {
    const knob = knobAt(place);
    const held = this.held;
    this.held = isDown && this.canPress(knob) ? knob : undefined;
    const hurries = isDown && !this.held && this.canHurry;
    if (hurries) this.hurries = Math.min(this.hurries + 1, MostHurries);
    if (this.held || (hurries && knob)) this.sounds.play('click');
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
    if (!this.isEnabled || this.isPlaying) return;
    if (this.showsPays) this.showPays(false);
    if (this.balance >= this.stake) return this.#begin(this.#play());
    tell('balanceInsufficient', {balance: this.balance, stake: this.stake});
    this.setAutomatic(false);
    this.cabinet.tellNews('tooFewCoins', {lasts: Notice});
  }

  get canHurry() { return this.isEnabled && this.isPlaying; }

  setLevel(level) {
    this.level = this.#within(level);
    tell('stakeChanged', {stake: this.stake});
  }
  setEnabled(on) {
    this.isEnabled = on;
    this.idle = 0;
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

  #pass(seconds) {
    this.reels.advance(seconds);
    this.#step(seconds);
  }

  // Leads to the next mark of the round: the time until there passes at once, with all that it brings. Only
  // frames do so, since the app hears of what fails in them.
  #hurry() {
    const {marks} = this;
    while (this.isPlaying && this.marks === marks && !this.isHeld) this.#pass(1 / 60);
    if (!this.isHeld) --this.hurries;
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
    this.#startRound();
    const id = `${Date.now()}-${Math.random().toString(36).slice(2)}`;
    const call = this.server.ask('/spin', {round: id, stake});
    yield LeastTurning;
    this.isHeld = true;
    while (!call.answer && !call.refusal && this.silence < Patience) yield 0;
    if (!call.answer) return yield* this.#fail(call.refusal ?? {});
    this.isHeld = false;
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
    this.#startRound();
    yield LeastTurning;
    yield* this.#present(round);
    this.#end(round);
  }

  // The reels turn until the lobby ends the game.
  *#fail({code, message = ''}) {
    tell('error', {code: code === TooFewCoins ? Errors.TooFewCoins : Errors.Refused, message, fatal: true});
    for (;;) yield 0;
  }

  #startRound() {
    this.won = 0;
    this.wonBefore = undefined;
    this.cabinet.sign.push(.12);
    this.#startReels();
  }
  #startReels() {
    this.cabinet.news = undefined;
    this.sounds.stop(this.ringing);
    this.reels.start();
  }
  #ring(name) {
    this.sounds.stop(this.ringing);
    this.ringing = this.sounds.play(name);
  }

  *#present({stake, spins: [first, ...free]}) {
    yield* this.#show(first, stake, true);
    if (!free.length) return;

    this.wonBefore = this.won;
    tell('featureStarted');
    this.reels.wins = undefined;
    this.reels.glowing = this.rules.placesOf(this.rules.free.symbol, first);
    this.#ring('freeSpins');
    yield* this.#announce('freeSpins', {number: free.length});
    for (const [index, stops] of free.entries()) {
      this.freeSpin = [index + 1, free.length];
      this.#startReels();
      yield LeastTurning;
      yield* this.#show(stops, stake, false);
      if (!this.reels.wins || index === free.length - 1) continue;
      yield SumTime;
      ++this.marks;
    }
    tell('featureEnded');
    if (isBig(this.won, stake)) this.#ring('fanfare');
    yield* this.#announce('freeSpinsName', {sum: this.freeWin});
    this.freeSpin = undefined;
  }

  *#announce(word, news) {
    this.cabinet.tellNews(word, news);
    yield Announcement;
    this.cabinet.news = undefined;
    ++this.marks;
  }

  *#show(stops, stake, hopes) {
    yield* this.reels.stopAt(stops, hopes);
    ++this.marks;
    yield .15;  // the last reel is heard to stop
    const wins = new Wins(this.rules, stops, stake);
    if (wins.sum) yield* this.#count(wins);
    ++this.marks;
  }

  *#count(wins) {
    this.reels.wins = wins;
    this.cabinet.sign.push(wins.isBig ? .5 : .15);
    if (wins.isBig) this.#ring('fanfare');
    const counting = this.sounds.play('count');
    const before = this.won;
    while (wins.time < wins.lasts) {
      yield 0;
      this.won = before + Math.floor(wins.sum * Math.min(wins.time / wins.lasts, 1));
      if (wins.isBig) this.cabinet.tellNews('bigWin', {sum: this.won, lasts: Afterglow});
    }
    this.sounds.stop(counting);
    this.sounds.play('counted');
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
    this.sounds.play('music', {loops: true});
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
    this.silence = this.isHeld ? this.silence + seconds : 0;
    this.cabinet.advance(seconds);
    this.sounds.advance(seconds);
    this.#pass(seconds * this.speed);
    while (this.hurries && !this.isHeld) this.#hurry();
    if (this.isPlaying) return;
    this.idle += seconds;
    if (this.isAutomatic && this.isEnabled && this.idle > AutoPlayPause) this.spin();
  }
}
