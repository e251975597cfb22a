// Paints the landscape behind a building in its popup. The sky is transparent, so that the popup's background shows.
import { asOne, apart, fill, linear } from '../../lib/canvas.mjs';
import { darker, lighter } from '../../lib/colours.mjs';
import { inkLine } from '../../lib/brush.mjs';
import { PAINTED } from '../../lib/picture.mjs';
import { clouds, random } from '../../lib/random.mjs';
import { cutRect, polygon } from '../../lib/shapes.mjs';
import { mist, mountains } from '../../parts/nature.mjs';
import { grass, softPatch } from '../../parts/terrain.mjs';

const WIDTH = 600, HEIGHT = 230, MEADOW = 118;
const GREENS = ['#D9DDB2', '#C3CE98', '#A9BC82'];

/** Low swells of green under brushed lines. */
function meadow(g, next) {
  for (let row = 0; row < 4; row++) {
    const base = MEADOW + row ** 1.3 * 20, back = Array.from({ length: 31 }, (_, i) => [i * 20, base - 22 * (clouds(i / 6 + row * 7, row, 2) - 0.4)]);
    const tone = GREENS[Math.min(row, 2)];
    fill(g, polygon([...back, [WIDTH, HEIGHT], [0, HEIGHT]]), linear(g, 0, base - 12, 0, HEIGHT, [0, lighter(tone, 0.18)], [1, darker(tone, 0.06)]));
    for (let from = 0; from < 26; from += 4 + Math.floor(next() * 6))
      inkLine(g, back.slice(from, from + 4 + Math.floor(next() * 7)), t => 1.3 * Math.sin(Math.PI * t), 'rgba(86,104,62,.5)', { steps: 6 });
  }
  softPatch(g, WIDTH / 2, 186, 230, 34, '#EFE3BE', 0.95);
  for (let i = 0; i < 120; i++) {
    const x = next() * WIDTH, y = MEADOW + 16 + (HEIGHT - MEADOW - 18) * next();
    if (Math.hypot((x - WIDTH / 2) / 190, (y - 186) / 30) > 1) grass(g, x, y, 3 + 4 * next(), 'rgba(104,128,72,.75)');
  }
}

export const buildingStrip = () => ({ size: [WIDTH, HEIGHT], pixelSize: PAINTED, paint(g) {
  const next = random(12);
  asOne(g, [0, 0, WIDTH, HEIGHT], sheet => {
    mountains(sheet, { from: 0, to: WIDTH, peaks: [[40, 74, 44], [120, 96, 50, 0.2], [210, 58, 46], [400, 64, 48], [490, 100, 52, -0.2], [574, 70, 44]], base: MEADOW + 6,
      seed: 8, tone: '#8FB0A4', strength: 0.5, fade: 110, creases: 0.35, line: 0.35, rough: 0.5 });
    mist(sheet, WIDTH / 2, MEADOW, WIDTH * 1.2, 16, 0.8, '#FBF5E7', 5);
    meadow(sheet, next);
    apart(sheet, () => {
      sheet.globalCompositeOperation = 'destination-in';
      fill(sheet, cutRect(0, -20, WIDTH, HEIGHT + 20, 7), '#000000');
    });
  }, (_, put) => put());
} });
