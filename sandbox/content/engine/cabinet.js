import {Frame} from './frame.js';
import {Letters, grouped} from './letters.js';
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

  draw(frame) {
    const hung = {x: 840, y: 4, angle: this.angle};
    frame.sprite('sign', 'sign', -200, 0, 400, 207, {hung});
    frame.sprite('logo', 'logo', -128, 113, 256, 88, {hung});  // below the app's own bar
  }
}

const Knobs = [
  {name: 'pays', x: 186, y: 944, radius: 42},
  {name: 'minus', x: 533, y: 952, radius: 30},
  {name: 'plus', x: 787, y: 952, radius: 30},
  {name: 'most', x: 861, y: 944, radius: 40},
  {name: 'auto', x: 1266, y: 944, radius: 45},
  {name: 'spin', x: 1422, y: 934, radius: 100},
];

export const knobAt = ({x, y}) =>
  Knobs.find(knob => Math.hypot(x - knob.x, y - knob.y) < knob.radius + 6)?.name;

// What the player sees of a game.
export class Cabinet {
  // That of the river. All that always moves keeps to it, so that a resting machine has few frames.
  static FilmRate = 15;

  constructor(letters) {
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

  // A symbol or coins, with a text; coins can also rain. What follows at once stays on the same banner.
  tellNews(news, lasts) { this.news = {since: this.news?.since ?? this.time, ...news, lasts}; }

  draw(game) {
    const frame = new Frame(this.texts);
    this.#drawScene(frame);
    this.lamps.draw(frame, this.time, game.reels);
    if (game.showsPays) this.#drawPays(frame, game);
    else game.reels.draw(frame, this.gold, this.time, Boolean(this.news));
    this.sign.draw(frame);
    this.#drawConsole(frame, game);
    if (this.news && !game.showsPays) this.#drawNews(frame, game.rules);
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

  #drawConsole(frame, game) {
    frame.sprite('console', 'console', 840, 944, 1456, 212);
    frame.text('balance', this.white, grouped(game.balance), 365, 958, 42, {widest: 230});
    frame.text('stake', this.white, grouped(game.stake), 660, 958, 40, {widest: 164});
    frame.text('won', this.gold, grouped(game.won), 1065, 950, 52, {widest: 290});
    if (game.freeSpin) frame.text('free spin', this.white, game.freeSpin, 1065, 994, 24);
    for (const {name, x, y, radius} of Knobs) {
      const isLit = name === 'auto' && game.isAutomatic;
      const picture = isLit ? 'auto_on' : name;
      frame.sprite('knob ' + picture, picture, x, y, 2 * radius, 2 * radius,
                   {scale: game.held === name ? .92 : 1, opacity: game.canPress(name) || isLit ? 1 : .5});
    }
  }

  #drawNews(frame, rules) {
    const {since, symbol, text, rains} = this.news;
    const Size = 96;
    const Widest = 520;
    const shown = this.time - since;
    const opacity = Math.min(shown / .2, 1);
    if (rains) this.#drawCoins(frame, shown);
    frame.sprite('banner', 'banner', 840, 485, 860, 232, {opacity, scale: 1.25 - .25 * opacity});
    const width = Math.min(this.gold.lay(text).width * Size / this.gold.size, Widest);
    const left = 840 - (width + 130) / 2;
    if (symbol) {
      drawSymbol(frame, 'news symbol', rules.names.indexOf(symbol), left + 50, 479, 150, {opacity});
    } else {
      const turned = Math.floor(this.time * Cabinet.FilmRate) % 16;
      frame.sprite('news coin', 'coin', left + 55, 479, 80, 80, {frame: turned, scale: 1.3, opacity});
    }
    frame.text('news', this.gold, text, left + 130 + width / 2, 481, Size, {widest: Widest, opacity});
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
    const draw = (name, symbol, x, y, side) =>
      drawSymbol(frame, 'pays ' + name, rules.names.indexOf(symbol), x, y, side);
    const write = (letters, text, x, y, size, look) =>
      frame.text(`pays ${x} ${y}`, letters, text, x, y, size, look);

    frame.sprite('board', 'board', 840, 486, 1156, 656);
    const paying = rules.names.filter(name => rules.symbols[name].pays);
    paying.forEach((symbol, index) => {
      const x = 350 + 272 * (index % Columns);
      const y = 300 + 170 * Math.floor(index / Columns);
      draw(symbol, symbol, x - 10, y, 104);
      Object.keys(rules.symbols[symbol].pays).reverse().forEach((count, line) => {
        const top = y - 36 + 38 * line;
        const pay = grouped(Math.floor(stake * rules.payOf(symbol, count) / 100));
        write(this.gold, count, x + 57, top, 26);
        write(this.white, pay, x + 192, top, 26, {widest: 118, side: 1});
      });
    });

    // Signs in the place of words: this one stands for those, and so many of these bring free spins.
    const wild = rules.names.find(name => rules.symbols[name].wild);
    if (wild) {
      draw('wild', wild, 330, 730, 84);
      write(this.white, '=', 392, 730, 40);
      const others = paying.filter(name => name !== wild);
      others.forEach((name, index) => draw('any ' + name, name, 440 + 58 * index, 730, 56));
    }
    if (rules.free) {
      const {symbol, count, spins} = rules.free;
      for (let i = 0; i < count; ++i) draw('free ' + i, symbol, 940 + 78 * i, 730, 76);
      write(this.white, '=', 1170, 730, 40);
      write(this.gold, '×' + spins, 1236, 730, 44);
      frame.sprite('pays spin', 'spin', 1316, 730, 200, 200, {scale: .36});
    }
  }
}
