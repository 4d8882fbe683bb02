// What the app is told.

const hashes = new Map();

// The number that stands for a name in packs and messages.
export function hashOf(name) {
  let hash = hashes.get(name);
  if (hash === undefined) {
    hash = 177573;
    for (let i = 0; i < name.length; ++i) hash = Math.imul(hash + name.charCodeAt(i), 33);
    hash >>>= 0;
    hashes.set(name, hash);
  }
  return hash;
}

export const tell = (command, payload = {}) =>
  app.post('sendMessage,0,0,' + JSON.stringify({command, payload}));

export const MaskRoot = 1;
export const MaskBank = 1;
export const maskName = index => 'mask ' + index;

// Frames clip to a mask only once it has been told of.
export function tellOfMask(index) {
  const MaskMaterial = 4100;
  const material = [MaskMaterial, MaskRoot, MaskBank, 1 << index, hashOf(maskName(index))];
  app.post(`load,${material.length},1,${material},0`);
}
