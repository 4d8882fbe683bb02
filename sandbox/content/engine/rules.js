// A game's rules, as "game.json" has them. The server decides with the same ones what a round wins.
export class Rules {
  constructor({rows, multiplier, lines, reels, symbols, free_spins: free}) {
    Object.assign(this, {rows, multiplier, lines, reels, symbols, free});
    this.names = Object.keys(symbols);  // in the order of their pictures
  }

  // Reels have no end.
  symbolAt(reel, place) {
    const strip = this.reels[reel];
    return strip[(place % strip.length + strip.length) % strip.length];
  }

  // In hundredths of the stake. Four in a row are three as well.
  payOf(symbol, count) {
    const pays = this.symbols[symbol].pays ?? {};
    while (count > 0 && !pays[count]) --count;
    return pays[count] ?? 0;
  }

  winsOf(stops) {
    const shownOn = rows => rows.map((row, reel) => this.symbolAt(reel, stops[reel] + row));
    return this.lines.map((rows, line) => ({line, ...this.#winOn(shownOn(rows))})).filter(win => win.pay > 0);
  }

  // The best of a line: wilds win by themselves, or stand for the symbol behind them.
  #winOn(shown) {
    const isWild = symbol => Boolean(this.symbols[symbol].wild);
    const isScatter = symbol => Boolean(this.symbols[symbol].scatter);
    const countWhile = fits => {
      const end = shown.findIndex(symbol => !fits(symbol));
      return end < 0 ? shown.length : end;
    };
    const wilds = countWhile(isWild);
    const alone = {count: wilds, pay: wilds ? this.payOf(shown[0], wilds) : 0};
    const symbol = shown[wilds];
    if (!symbol || (wilds && isScatter(symbol))) return alone;
    const count = countWhile(other => other === symbol || (!isScatter(symbol) && isWild(other)));
    const pay = this.payOf(symbol, count);
    return pay > alone.pay ? {count, pay} : alone;
  }

  placesOf(symbol, stops) {
    const rows = Array.from({length: this.rows}, (_, row) => row);
    return this.reels.flatMap((_, reel) => {
      const isThere = row => this.symbolAt(reel, stops[reel] + row) === symbol;
      return rows.filter(isThere).map(row => [reel, row]);
    });
  }
}
