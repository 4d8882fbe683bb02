const Lines = {
  spin: ['SPIN', 'JOUER'],
  auto: ['AUTO', 'AUTO'],
  stop: ['STOP', 'STOP'],
  most: ['MAX', 'MAX'],
  pays: ['PAYS', 'GAINS'],
  balance: ['BALANCE', 'SOLDE'],
  bet: ['BET', 'MISE'],
  won: ['WIN', 'GAIN'],
  bigWin: ['BIG WIN', 'GROS GAIN'],
  tooFewCoins: ['Not enough coins', 'Pas assez de jetons'],
  freeSpins: ['{0} FREE SPINS', '{0} TOURS GRATUITS'],
  freeSpinsName: ['FREE SPINS', 'TOURS GRATUITS'],
  freeSpin: ['{0} OF {1}', '{0} SUR {1}'],
  freeSpinsWon: ['Free spins won {0}', 'Tours gratuits : {0}'],
  freeSpinsRule: ['{0} anywhere give {1} free spins', "{0} n'importe où donnent {1} tours gratuits"],
  wildRule: ['stands for every symbol that pays', 'remplace tous les symboles qui paient'],
  linesRule: ['{0} lines, from left to right', '{0} lignes, de gauche à droite'],
};

// The machine's texts in the player's language, as all machines have them.
export class Words {
  constructor(language) {
    this.isFrench = language === 'fr';
  }

  text(word, ...numbers) {
    return Lines[word][Number(this.isFrench)].replace(/{(\d)}/g, (_, index) => this.number(numbers[index]));
  }
  // "12,345"
  number(number) { return String(number).replace(/\B(?=(\d{3})+$)/g, this.isFrench ? ' ' : ','); }
}
