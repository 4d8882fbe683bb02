import {Frame, turned} from './frame.js';
import {Letters} from './letters.js';
import {drawSymbol} from './reels.js';

// They run around turning reels, and blink at a win.
class Lamps {
  constructor() {
    this.places = [];
    const add = (x, y, toX, toY, count) => {
      for (let i = 0; i < count; ++i) this.places.push([x + toX * i / count, y + toY * i / count]);
    };
    add(290, 186, 1100, 0, 16);
    add(1390, 186, 0, 600, 9);
    add(1390, 786, -1100, 0, 16);
    add(290, 786, 0, -600, 9);
  }

  draw(frame, time, reels) {
    const step = Math.floor(time * 8);
    this.places.forEach(([x, y], index) => {
      if (y === 186 && Math.abs(x - 840) < 215) return;  // behind the sign
      const isBlinking = reels.isWinning && (index + (step >> 1)) % 2 > 0;
      const isDim = reels.isStanding ? isBlinking : (index + 2 * step) % 3 > 0;
      frame.sprite('lamp ' + index, 'lamp', x, y, 40, 40, {opacity: isDim ? .3 : 1});
    });
  }
}

// Hangs on its chains, and swings when it is pushed.
class Sign {
  constructor() {
    this.angle = 0;
    this.speed = 0;
  }

  push(strength) { this.speed += strength; }

  advance(seconds) {
    this.speed -= (this.angle * 30 + this.speed * .9) * seconds;
    this.angle += this.speed * seconds;
    if (Math.abs(this.angle) + Math.abs(this.speed) < .002) this.angle = this.speed = 0;
  }

  draw(frame, logo) {
    const hung = {x: 840, y: 4, angle: this.angle};
    frame.sprite('sign', 'sign', -200, 0, 400, 207, {hung});
    if (logo) frame.sprite('logo', logo, -128, 113, 256, 88, {hung});  // below the app's own bar
  }

  // In its middle, so far down.
  write(frame, letters, text, down, size) {
    const [x, y] = turned(0, down, this.angle);
    frame.text('sign ' + down, letters, text, 840 + x, 4 + y, size, {turn: this.angle, widest: 290});
  }
}

// Each with a sign, or with a word of its name.
const Knobs = [
  {name: 'pays', x: 186, y: 944, radius: 42, size: 23},
  {name: 'minus', sign: '-', x: 533, y: 952, radius: 30, size: 42},
  {name: 'plus', sign: '+', x: 787, y: 952, radius: 30, size: 42},
  {name: 'most', x: 861, y: 944, radius: 40, size: 23},
  {name: 'auto', x: 1266, y: 944, radius: 45, size: 23},
  {name: 'spin', x: 1422, y: 934, radius: 100, size: 48},
];

const Caption = 0xe9c98a;
const Dim = 0x8f8a96;

export const knobAt = ({x, y}) =>
  Knobs.find(knob => Math.hypot(x - knob.x, y - knob.y) < knob.radius + 6)?.name;

// What the player sees of a game.
export class Cabinet {
  // That of the river. All that always moves keeps to it, so that a resting machine has few frames.
  static FilmRate = 15;

  constructor(letters, words) {
    this.words = words;
    this.white = new Letters('white', letters.white);
    this.gold = new Letters('gold', letters.gold);
    this.lamps = new Lamps();
    this.sign = new Sign();
    this.texts = new Map();  // as the last frame had them
    this.time = 0;
  }

  advance(seconds) {
    this.time += seconds;
    this.sign.advance(seconds);
    if (this.news && (this.news.lasts -= seconds) <= 0) this.news = undefined;
  }

  // On a banner, until other news come or the time is up. A sum that grows stays on it.
  tellNews(word, {number, sum, lasts = Infinity}) {
    const since = this.news?.word === word ? this.news.since : this.time;
    this.news = {word, number, sum, lasts, since};
  }

  draw(game) {
    const frame = new Frame(this.texts);
    this.#drawScene(frame);
    this.lamps.draw(frame, this.time, game.reels);
    if (game.showsPays) this.#drawPays(frame, game);
    else game.reels.draw(frame, this.time);
    if (!game.showsPays && !this.news) this.#drawAmount(frame, game.reels.amount);
    this.#drawSign(frame, game);
    this.#drawConsole(frame, game);
    if (this.news && !game.showsPays) this.#drawNews(frame);
    return frame;
  }

  #drawScene(frame) {
    const step = Math.floor(this.time * Cabinet.FilmRate);
    frame.sprite('backdrop', 'backdrop', 840, 378, 1680, 1344);
    frame.sprite('river', 'river', 840, 770, 1680, 180, {frame: step % 60 * 2});
    for (const [side, x, ahead] of [['left', 135, 0], ['right', 1545, 13]]) {
      frame.sprite('hoard ' + side, 'hoard', x, 770, 272, 232);
      frame.sprite('glitter ' + side, 'glitter', x, 770, 272, 232, {frame: (step + ahead) % 30});
    }
    frame.sprite('cabinet', 'cabinet', 840, 486, 1156, 656);
  }

  #drawAmount(frame, amount) {
    if (amount) frame.text('amount', this.gold, this.words.number(amount.coins), amount.x, amount.y, 44);
  }

  #drawConsole(frame, game) {
    const {words} = this;
    frame.sprite('console', 'console', 840, 944, 1456, 212);
    for (const [name, x, y, widest, letters, size, number] of [
      ['balance', 365, 906, 230, this.white, 42, game.balance],
      ['bet', 660, 906, 164, this.white, 40, game.stake],
      ['won', 1065, 898, 290, this.gold, 52, game.won],
    ]) {
      frame.text(name + ' caption', this.white, words.text(name), x, y, 21, {color: Caption});
      frame.text(name, letters, words.number(number), x, y + 48, size, {widest});
    }
    if (game.freeWin !== undefined) {
      const text = words.text('freeSpinsWon', game.freeWin);
      frame.text('free win', this.white, text, 1065, 992, 21, {color: Caption, widest: 290});
    }
    for (const knob of Knobs) this.#drawKnob(frame, game, knob);
  }

  #drawKnob(frame, game, {name, sign, x, y, radius, size}) {
    const stops = name === 'auto' && game.isAutomatic;
    const isAlive = game.isAlive(name);
    const picture = name === 'spin' ? 'spin' : stops ? 'stop' : 'button';
    const scale = game.held === name ? .92 : 1;
    frame.sprite(`knob ${name} ${picture}`, picture, x, y, 2 * radius, 2 * radius,
                 {scale, opacity: isAlive ? 1 : .5});
    frame.text('knob ' + name, this.white, sign ?? this.words.text(stops ? 'stop' : name), x, y, size * scale,
               {widest: 1.5 * radius, color: isAlive ? undefined : Dim});
  }

  // Free spins are counted in the place of the game's name.
  #drawSign(frame, {freeSpin}) {
    const {sign, words} = this;
    if (!freeSpin) return sign.draw(frame, words.isFrench ? 'logo_fr' : 'logo');
    sign.draw(frame);
    sign.write(frame, this.white, words.text('freeSpinsName'), 130, 24);
    sign.write(frame, this.gold, words.text('freeSpin', ...freeSpin), 168, 52);
  }

  #drawNews(frame) {
    const {since, word, number, sum} = this.news;
    const shown = this.time - since;
    const opacity = Math.min(shown / .2, 1);
    const write = (text, y, size) =>
      frame.text(`news ${y}`, this.gold, text, 840, y, size, {widest: 700, opacity});
    if (word === 'bigWin') this.#drawCoins(frame, shown);
    frame.sprite('banner', 'banner', 840, 485, 860, 232, {opacity, scale: 1.25 - .25 * opacity});
    const text = this.words.text(word, number);
    if (sum === undefined) return write(text, 481, 66);
    write(text, 442, 40);
    write(this.words.number(sum), 498, 72);
  }

  #drawCoins(frame, time) {
    const Coins = 36;
    for (let i = 0; i < Coins; ++i) {
      const chance = seed => Math.abs(Math.sin(i * seed) * 4000 % 1);
      const fallen = (time - chance(1.3) * 2.2) % 3;
      const y = -60 + fallen * (220 + 180 * chance(2.7)) + fallen * fallen * 230;
      if (fallen < 0 || y > 1100) continue;
      frame.sprite('coin ' + i, 'coin', 120 + 1440 * chance(5.1), y, 80, 80,
                   {frame: Math.floor(time * 24 + i * 5) % 16, turn: chance(7.7) * 6});
    }
  }

  #drawPays(frame, {rules, stake}) {
    const Columns = 4;
    const {words} = this;
    const draw = (symbol, x, y, side) =>
      drawSymbol(frame, `pays ${x} ${y}`, rules.names.indexOf(symbol), x, y, side);
    const write = (letters, text, x, y, size, look) =>
      frame.text(`pays ${x} ${y}`, letters, text, x, y, size, look);

    frame.sprite('board', 'board', 840, 486, 1156, 656);
    write(this.white, '×', 1376, 204, 58, {color: Caption});
    rules.names.filter(name => rules.symbols[name].pays).forEach((symbol, index) => {
      const x = 350 + 272 * (index % Columns);
      const y = 288 + 148 * Math.floor(index / Columns);
      draw(symbol, x, y, 104);
      Object.keys(rules.symbols[symbol].pays).reverse().forEach((count, line) => {
        const top = y - 36 + 38 * line;
        const pay = words.number(Math.floor(stake * rules.payOf(symbol, count) / 100));
        write(this.gold, count, x + 67, top, 26);
        write(this.white, pay, x + 202, top, 26, {widest: 118, side: 1});
      });
    });

    const wild = rules.names.find(name => rules.symbols[name].wild);
    const {symbol, count, spins} = rules.free ?? {};
    [[wild, words.text('wildRule')], [symbol, words.text('freeSpinsRule', count, spins)]]
      .filter(([shown]) => shown)
      .forEach(([shown, text], index) => {
        const x = 340 + 540 * index;
        draw(shown, x, 560, 76);
        write(this.white, text, x + 50, 560, 25, {widest: 440, side: 0});
      });
    this.#drawLines(frame, rules);
  }

  // The window in small, once for each line.
  #drawLines(frame, {lines}) {
    const Columns = 10;
    const caption = this.words.text('linesRule', lines.length);
    frame.text('lines', this.white, caption, 840, 630, 25, {color: Caption});
    lines.forEach((rows, line) => {
      const left = 332 + 104 * (line % Columns);
      const top = 656 + 64 * Math.floor(line / Columns);
      frame.sprite('line ' + line, 'window', left + 40, top + 24, 80, 48);
      rows.forEach((row, reel) => {
        frame.sprite(`line ${line} ${reel}`, 'cell', left + 8 + 16 * reel, top + 8 + 16 * row, 16, 16);
      });
    });
  }
}
