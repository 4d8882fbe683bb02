import {MaskBank, MaskRoot, hashOf, maskName} from './messages.js';

const Operation = {Sprite: 4096, Text: 4097, Mask: 4098, Sound: 4102};
const Transform = {Move: 0, MoveAndTurn: 5};

// Around where both are 0.
export function turned(x, y, angle) {
  const [sine, cosine] = [Math.sin(angle), Math.cos(angle)];
  return [x * cosine - y * sine, x * sine + y * cosine];
}

// All that is to be seen and heard in one moment, from the back to the front. Places are units of a scene of
// 1680x1050, from the top left. The app shows it as large as it can, and more of its sky on narrow screens.
//
// Each thing has a name, by which the app finds it again. Its texture and size stay those of its first frame,
// so what grows is scaled.
export class Frame {
  constructor(texts) {
    this.texts = texts;  // what each text said in the last frame
    this.count = 0;
    this.numbers = [];
    this.fractions = [];
  }

  // At its centre. "frame" is that of a video or an image sequence, "clip" the number of a mask. What is
  // "hung" hangs from a place with an angle; then "x" and "y" lead from there to its upper left corner.
  sprite(name, texture, x, y, width, height, look = {}) {
    const {scale = 1, scaleX = scale, scaleY = scale, turn = 0, opacity = 1, frame, clip, hung} = look;
    this.#begin(Operation.Sprite, hashOf(texture), this.fractions.length, hashOf(name), 1);
    this.#addClip(clip);
    this.numbers.push(frame === undefined ? 0 : 1);
    this.#addPlace(x - width * scaleX / 2, y - height * scaleY / 2, scaleX, scaleY, turn, hung);
    this.#add(width, height, opacity, 0, 0, 1, 1);
    if (frame !== undefined) this.#add(0, frame);
    if (!hung) return;
    const {angle} = hung;
    const inner = [x, y, 0, Transform.Move];
    const outer = [0, 0, Math.sin(angle / 2), Math.cos(angle / 2), hung.x, hung.y, 0, Transform.MoveAndTurn];
    this.#add(2, inner.length + outer.length, ...inner, ...outer);
  }

  // Around its centre or, with a side of 0 or 1, from or up to there. It gets no wider than it may be.
  text(name, letters, text, x, y, size, look = {}) {
    const {widest = Infinity, opacity = 1, side = .5, color = 0xffffff, turn = 0} = look;
    const line = letters.lay(text);
    const scale = Math.min(size / letters.size, widest / line.width);
    const isNew = this.texts.get(name) !== text;
    this.texts.set(name, text);
    const tint = color * 256 + Math.round(opacity * 255);
    this.#begin(Operation.Text, this.fractions.length, text.length, hashOf(name), isNew ? 1 : 0, tint);
    for (let i = 0; i < text.length; ++i) this.numbers.push(hashOf(letters.texture));
    this.#addClip();
    const [left, top] = turned(-line.width * scale * side, -letters.height * scale / 2, turn);
    this.#addPlace(x + left, y + top, scale, scale, turn);
    this.#add(...line.corners, ...line.spots);
  }

  mask(index, left, top, width, height) {
    this.#begin(Operation.Mask, MaskRoot, hashOf(maskName(index)), this.fractions.length);
    this.#addPlace(0, 0, 1, 1, 0);
    const right = left + width;
    const bottom = top + height;
    this.#add(left, bottom, 0, left, top, 0, right, top, 0);
    this.#add(right, top, 0, right, bottom, 0, left, bottom, 0);
  }

  sound(instance, name, operation, volume = 1, loops = false) {
    this.#begin(Operation.Sound, instance, hashOf(name), hashOf(name), operation, Math.round(volume * 100),
                loops ? 1 : 0);
  }

  toMessage() {
    const numbers = [this.count, 0, ...this.numbers];
    return `render,${numbers.length},${this.fractions.length},${numbers.join()},${this.fractions.join()}`;
  }

  #begin(...numbers) {
    ++this.count;
    this.numbers.push(...numbers);
  }

  // The app reads no exponents.
  #add(...values) {
    for (const value of values) this.fractions.push(Math.round(value * 10000) / 10000);
  }

  #addClip(index) {
    if (index === undefined) this.numbers.push(1);
    else this.numbers.push(0, MaskRoot, MaskBank, 1 << index);
  }

  // A matrix in name only: some of its cells are a rotation, and the last one tells whether a chain follows.
  #addPlace(x, y, scaleX, scaleY, turn, hasChain) {
    this.#add(scaleX, 0, 0, 0, 0, scaleY, 0, 0, 0, 0, 1, Math.sin(turn / 2), x, y, Math.cos(turn / 2),
              hasChain ? 3 : 0);
  }
}
