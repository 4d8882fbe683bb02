// A slot game without a picture of its own: it computes, and tells the app in each frame what is to be drawn
// and heard.

import {Cabinet} from './cabinet.js';
import {Errors, Game} from './game.js';
import {tell, tellOfMask} from './messages.js';
import {Rules} from './rules.js';
import {Server} from './server.js';
import {Sounds} from './sounds.js';
import {Words} from './words.js';

// Lets time pass for a game, and posts its frames.
class Stage {
  static LongestFrame = .25;  // seconds; what takes longer was no play
  static Reminder = 1;        // seconds after which the app is told again of a scene that stands still

  constructor(game) {
    this.game = game;
    this.isPaused = false;
    this.waiting = [];  // for the end of the pause
    this.posted = '';
    this.sincePosted = 0;
    this.last = performance.now();
    requestAnimationFrame(now => this.#pass(now));
  }

  // The last frame of a game that pauses holds its sounds.
  setPaused(on) {
    if (on === this.isPaused) return;
    this.game.sounds.hold(on);
    if (on) this.#post();
    this.isPaused = on;
    if (!on) this.waiting.splice(0).forEach(act => act());
  }

  // For what the app is told of, since a paused game keeps silent.
  whenAwake(act) {
    if (this.isPaused) this.waiting.push(act);
    else act();
  }

  // After an error there is no other frame, so that nothing more is played.
  #pass(now) {
    const seconds = Math.min((now - this.last) / 1000, Stage.LongestFrame);
    this.last = now;
    if (!this.isPaused) {
      this.sincePosted += seconds;
      this.game.advance(seconds);
      this.#post();
    }
    requestAnimationFrame(next => this.#pass(next));
  }

  #post() {
    const frame = this.game.cabinet.draw(this.game);
    this.game.sounds.draw(frame);
    const message = frame.toMessage();
    if (message === this.posted && this.sincePosted < Stage.Reminder) return;
    this.posted = message;
    this.sincePosted = 0;
    app.post(message);
  }
}

// What the lobby calls. Numbers stand for yes and no.
function offer(game, stage) {
  const isFree = act => on => { if (!stage.isPaused) act(on); };
  const whenAwake = act => value => stage.whenAwake(() => act(value));
  const legacy = {
    spin: isFree(() => game.spin()),
    incrementBet: isFree(() => game.setLevel(game.level + 1)),
    decrementBet: isFree(() => game.setLevel(game.level - 1)),
    updateBalance: balance => { game.balance = balance; },
    updateMinBetLevel: whenAwake(level => game.setLimits(level, game.highest)),
    updateMaxBetLevel: whenAwake(level => game.setLimits(game.lowest, level)),
    updateJackpotLevels: () => {},  // these games have none
    trigger: () => {},              // nor features that the lobby could start
    triggerAutoPlay: whenAwake(on => game.setAutomatic(Boolean(on))),
    setEnabled: on => game.setEnabled(Boolean(on)),
    setPaused: on => stage.setPaused(Boolean(on)),
    setMuted: on => game.sounds.mute(Boolean(on)),
    setVolume: volume => game.sounds.setVolume(volume),
  };
  const onMouseClick = isFree(({buttonState, position}) => game.touch(buttonState === 0, position));
  const receiveMessage = (command, {playbackId}) => {
    if (command === 'audio') game.sounds.ended(playbackId);
  };
  window.halden = {Game: {gameClient: {legacy, userInput: {onMouseClick}}}};
  window.tovian = {Native: {receiveMessage}};
}

async function load() {
  app.post('bootCompleted,0,0,');
  tell('assetUpdate', {load: true, asset: 'main.tovian'});
  const read = async file => (await fetch(file)).json();
  const [description, letters, words] =
    await Promise.all(['game.json', 'letters.json', 'words.json'].map(read));
  const rules = new Rules(description);
  rules.reels.forEach((_, index) => tellOfMask(index));

  tell('loading', {percentage: 0});
  const query = new URLSearchParams(location.search);
  const player = {session: query.get('game_session_id'), game_id: query.get('game_id')};
  const server = new Server(query.get('server_host'), player);
  const call = server.ask('/state');
  tell('loading', {percentage: 50});
  while (!call.answer && !call.refusal) await new Promise(requestAnimationFrame);
  if (call.refusal) throw new Error(call.refusal.message);
  tell('loading', {percentage: 100});

  const {speed, language, round} = call.answer;
  const game = new Game(query, rules, server, new Sounds(), new Cabinet(letters, new Words(words, language)));
  const forgets = query.get('clearRecoveryData') === 'True';
  if (round && forgets) server.ask('/seen', {round: round.id});
  offer(game, new Stage(game));
  game.start({speed, round: forgets ? undefined : round});
}

// A round that breaks off leaves the player no button but that of the lobby's popup.
window.addEventListener('error', ({message}) => tell('error', {code: Errors.Refused, message, fatal: true}));

load().catch(error => {
  console.error(error);
  tell('loaded', {success: false});
});
