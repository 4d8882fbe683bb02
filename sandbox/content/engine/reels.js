const Left = 310;
const Top = 206;
const Width = 212;   // of a reel
const Height = 186;  // of a row
const SymbolSide = 200;

// Of that size, at its centre.
export function drawSymbol(frame, name, index, x, y, side, look) {
  const scale = side / SymbolSide;
  frame.sprite(name, 'symbols', x, y, SymbolSide, SymbolSide, {...look, frame: index, scale});
}

const centreOf = (reel, row) => [Left + (reel + .5) * Width, Top + (row + .5) * Height];

// Runs down and stops hard, so that it swings a little.
class Reel {
  static Speed = 21;  // symbols a second
  static Ramp = .25;  // seconds until it runs so fast
  static Way = 4;     // symbols that still pass before it stops
  static Bounce = .3;

  constructor() {
    this.top = 0;  // the symbol in the upper row, with what is already gone of it
    this.speed = 0;
    this.swinging = Infinity;  // for how long
  }

  get isStanding() { return this.speed === 0; }
  get isFast() { return this.speed > Reel.Speed * .6; }
  get place() {
    const swung = Math.min(this.swinging / Reel.Bounce, 1);
    return this.top - .2 * Math.sin(Math.PI * swung) * (1 - swung);
  }

  start(delay) {
    this.delay = delay;
    this.speed = .001;
    this.stop = undefined;
  }

  // Nobody sees that it jumps there, as fast as it is.
  stopAt(stop) {
    this.stop = stop;
    this.top = stop + Reel.Way + this.top - Math.floor(this.top);
  }

  // Whether it has just stopped.
  advance(seconds) {
    this.swinging += seconds;
    if (this.isStanding || (this.delay -= seconds) > 0) return false;
    this.speed = Math.min(this.speed + Reel.Speed * seconds / Reel.Ramp, Reel.Speed);
    this.top -= this.speed * seconds;
    if (this.stop === undefined || this.top > this.stop) return false;
    this.top = this.stop;
    this.speed = 0;
    this.swinging = 0;
    return true;
  }
}

export const isBig = (sum, stake) => sum >= 10 * stake;

// What a spin wins. It lights up, first all at once, then one line after the other.
export class Wins {
  static Alone = 1.1;
  static Lit = 9;  // how long it is seen when nobody plays on

  constructor(rules, stops, stake) {
    this.stake = stake;
    this.time = 0;
    this.all = rules.winsOf(stops).map(({line, count, pay}) => ({
      line,
      pay,
      rows: rules.lines[line],
      places: rules.lines[line].slice(0, count).map((row, reel) => [reel, row]),
    }));
  }

  get sum() { return Math.floor(this.stake * this.all.reduce((sum, win) => sum + win.pay, 0) / 100); }
  get isBig() { return isBig(this.sum, this.stake); }
  // For how long it is counted.
  get lasts() { return this.isBig ? 4 : this.sum < this.stake ? .4 : 1.2; }
  get shown() {
    if (this.time > Wins.Lit) return [];
    const alone = Math.floor(this.time / Wins.Alone) - 1;
    return alone < 0 || !this.all.length ? this.all : [this.all[alone % this.all.length]];
  }
}

export class Reels {
  static Gap = .2;      // between two reels
  static Suspense = 1;  // before one that may complete the free spins

  constructor(rules, sounds) {
    this.rules = rules;
    this.sounds = sounds;
    this.reels = rules.reels.map(() => new Reel());
    this.glowing = [];  // places that count without a line
  }

  get isStanding() { return this.reels.every(reel => reel.isStanding); }
  get isWinning() { return Boolean(this.wins?.shown.length); }

  start() {
    this.wins = undefined;
    this.glowing = [];
    this.reels.forEach((reel, index) => reel.start(index * .06));
    this.running ??= this.sounds.play('reels', {loops: true});
  }

  // A routine, like those of a round, which may hope for free spins.
  *stopAt(stops, hopes) {
    this.stops = stops;
    this.hopes = hopes;
    for (const [index, reel] of this.reels.entries()) {
      yield this.#isTense(index) ? Reels.Suspense : Reels.Gap;
      reel.stopAt(stops[index]);
    }
    while (!this.isStanding) yield 0;
    this.sounds.stop(this.running);
    this.running = undefined;
  }

  advance(seconds) {
    this.reels.forEach((reel, index) => {
      if (reel.advance(seconds)) this.sounds.play(this.#isTense(index) ? 'stopHigh' : 'stop');
    });
    if (this.wins) this.wins.time += seconds;
  }

  // Whether that reel can complete the free spins.
  #isTense(index) {
    if (!this.hopes || !this.rules.free) return false;
    const {symbol, count} = this.rules.free;
    const found = this.rules.placesOf(symbol, this.stops).filter(([reel]) => reel < index).length;
    return found === count - 1 && this.rules.reels[index].includes(symbol);
  }

  // What a win pays that is shown alone. It stands below the last symbol that counts.
  get amount() {
    const shown = this.wins?.shown ?? [];
    if (shown.length !== 1) return undefined;
    const [{places, pay}] = shown;
    const [x, y] = centreOf(...places.at(-1));
    return {coins: Math.floor(this.wins.stake * pay / 100), x, y: y + 66};
  }

  draw(frame, time) {
    const height = Height * this.rules.rows;
    this.reels.forEach((_, index) => frame.mask(index, Left + index * Width, Top, Width, height));
    const wins = this.wins?.shown ?? [];
    const lit = new Set([...wins.flatMap(win => win.places), ...this.glowing].map(String));
    const beat = Math.sin((this.wins?.time ?? time) * Math.PI * 2 / Wins.Alone);
    this.#drawSymbols(frame, place => !lit.has(place), Height);
    frame.sprite('shade above', 'shade_top', 840, Top + 48, 1060, 96);
    frame.sprite('shade below', 'shade_bottom', 840, Top + 510, 1060, 96);
    if (lit.size) frame.sprite('dusk', 'dusk', 840, Top + height / 2, Width * this.reels.length, height);
    for (const place of lit) {
      const [x, y] = centreOf(...place.split(',').map(Number));
      frame.sprite('halo ' + place, 'halo', x, y, 256, 256, {opacity: .7 + .25 * beat});
    }
    for (const win of wins) this.#drawLine(frame, win);
    this.#drawSymbols(frame, place => lit.has(place), Height * (1.02 + .05 * beat));
  }

  #drawSymbols(frame, isWanted, side) {
    const {names, rows} = this.rules;
    this.reels.forEach((reel, index) => {
      const first = Math.floor(reel.place);
      const gone = reel.place - first;
      for (let row = 0; row < rows + Math.ceil(gone); ++row) {
        if (!isWanted(`${index},${row}`)) continue;
        const symbol = names.indexOf(this.rules.symbolAt(index, first + row));
        const [x, y] = centreOf(index, row - gone);
        drawSymbol(frame, `symbol ${index} ${row}`, symbol + (reel.isFast ? names.length : 0), x, y, side,
                   {clip: index});
      }
    });
  }

  // From edge to edge, through the middle of each reel.
  #drawLine(frame, {line, rows}) {
    const points = rows.map((row, reel) => centreOf(reel, row));
    points.unshift([Left, points[0][1]]);
    points.push([Left + Width * rows.length, points.at(-1)[1]]);
    for (let i = 1; i < points.length; ++i) {
      const [[fromX, fromY], [toX, toY]] = [points[i - 1], points[i]];
      const length = Math.hypot(toX - fromX, toY - fromY);
      frame.sprite(`ray ${line} ${i}`, 'ray', (fromX + toX) / 2, (fromY + toY) / 2, 64, 24,
                   {scaleX: length / 64, turn: Math.atan2(toY - fromY, toX - fromX)});
    }
  }
}
