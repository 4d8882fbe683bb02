// The machine's texts in the player's language, as all machines have them in "words.json".
export class Words {
  constructor(lines, language = 'en') {
    this.lines = lines;
    this.language = language;
  }

  get isFrench() { return this.language === 'fr'; }

  text(word, ...numbers) {
    return this.lines[word][this.language].replace(/{(\d)}/g, (_, index) => this.number(numbers[index]));
  }
  // "12,345"
  number(number) { return String(number).replace(/\B(?=(\d{3})+$)/g, this.isFrench ? ' ' : ','); }
}
