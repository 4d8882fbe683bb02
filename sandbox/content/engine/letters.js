// One sheet of letters.
export class Letters {
  constructor(texture, sheet) {
    this.texture = texture;
    this.sheet = sheet;
    this.height = sheet.height;
    this.size = sheet.height - 2 * sheet.rim;
  }

  // Two triangles for each letter, and where these lie on the sheet.
  lay(text) {
    const {rim, width, letters} = this.sheet;
    const corners = [];
    const spots = [];
    const add = (list, left, top, right, bottom) =>
      list.push(left, top, right, top, left, bottom, left, bottom, right, top, right, bottom);
    let x = 0;
    for (const letter of text) {
      const [left, advance] = letters[letter];
      add(corners, x - rim, 0, x + advance + rim, this.height);
      add(spots, left / width, 0, (left + advance + 2 * rim) / width, 1);
      x += advance;
    }
    return {width: x, corners, spots};
  }
}

// "12,345"
export const grouped = number => String(number).replace(/\B(?=(\d{3})+$)/g, ',');
