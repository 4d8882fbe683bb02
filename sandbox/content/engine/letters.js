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
    const {rim, height, letters, sides: [width, depth]} = this.sheet;
    const corners = [];
    const spots = [];
    const add = (list, left, top, right, bottom) =>
      list.push(left, top, right, top, left, bottom, left, bottom, right, top, right, bottom);
    let x = 0;
    for (const letter of text) {
      const [left, top, advance] = letters[letter];
      add(corners, x - rim, 0, x + advance + rim, height);
      add(spots, left / width, top / depth, (left + advance + 2 * rim) / width, (top + height) / depth);
      x += advance;
    }
    return {width: x, corners, spots};
  }
}
