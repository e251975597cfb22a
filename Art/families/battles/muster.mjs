// Paints the field on which the player arranges the heroes of a legion, seen from above like a general's map. The
// enemy is to the right.
import { alpha, darker } from '../../lib/colours.mjs';
import { blurred, fill, inside, linear, placed, stroke } from '../../lib/canvas.mjs';
import { inkLine } from '../../lib/brush.mjs';
import { PAINTED } from '../../lib/picture.mjs';
import { clouds, random } from '../../lib/random.mjs';
import { cutRect, polygon } from '../../lib/shapes.mjs';
import { fillTexture, paper } from '../../lib/textures.mjs';
import { rivers, softPatch } from '../../parts/terrain.mjs';

const WIDTH = 600, HEIGHT = 510, STEP = 6, BROWN = '#8A6A3E';

/** The height of the land; it is flat where the legion stands. */
const heightAt = (x, y) => clouds(x / 210 + 3, y / 210 + 7, 2) + 0.45 * Math.max(0, Math.hypot((x - 300) / 330, (y - 255) / 270) - 0.5);

/** Lines of equal height, cell by cell. */
function contours(g, levels) {
  for (const [i, level] of levels.entries()) {
    const lines = [];
    for (let x = -STEP; x < WIDTH + STEP; x += STEP) for (let y = -STEP; y < HEIGHT + STEP; y += STEP) {
      const corners = [[x, y], [x + STEP, y], [x + STEP, y + STEP], [x, y + STEP]], heights = corners.map(([cx, cy]) => heightAt(cx, cy) - level);
      const crossings = corners.flatMap(([ax, ay], k) => {
        const [bx, by] = corners[(k + 1) % 4], a = heights[k], b = heights[(k + 1) % 4];
        return a * b < 0 ? [[ax + (bx - ax) * a / (a - b), ay + (by - ay) * a / (a - b)]] : [];
      });
      for (let k = 0; k + 1 < crossings.length; k += 2) lines.push(`M${crossings[k]} L${crossings[k + 1]}`);
    }
    stroke(g, lines.join(' '), alpha(BROWN, i % 4 ? 0.26 : 0.42), i % 4 ? 0.9 : 1.3);
  }
}

/** A cinnabar pennant on its pole, seen a little from the side. */
function pennant(g, x, y, next) {
  placed(g, x, y, {}, () => {
    inkLine(g, [[1, 1], [11, 5]], t => 3 * (1 - t), 'rgba(60,40,20,.3)', { steps: 2 });
    stroke(g, 'M0 0 V-31', '#5E3A22', 2);
    const cloth = polygon([[1, -31], [20 + 2 * next(), -27 + 2 * next()], [15, -24], [19, -19 + 2 * next()], [1, -17]]);
    fill(g, cloth, linear(g, 0, -30, 20, -18, [0, '#E0674A'], [0.5, '#C2432D'], [1, '#8E2318']));
    stroke(g, cloth, 'rgba(66,18,10,.75)', 1);
  });
}

/** `columns` are the places of the front, the middle and the back. */
export const musterField = columns => ({ size: [WIDTH, HEIGHT], pixelSize: PAINTED, paint(g) {
  const sheet = cutRect(0.7, 0.7, WIDTH - 1.4, HEIGHT - 1.4, 8), next = random(6);
  inside(g, sheet, () => {
    fillTexture(g, paper('#E9DCBF', { strength: 0.06 }), sheet);
    for (const [x, y, rx, ry, colour, strength] of [[70, 70, 190, 130, '#B9C08C', 0.5], [520, 470, 210, 120, '#B9C08C', 0.45], [560, 40, 150, 90, '#D9C08E', 0.5],
      [40, 470, 160, 110, '#D9C08E', 0.55], [300, 250, 260, 180, '#F4EAD2', 0.8]]) softPatch(g, x, y, rx, ry, colour, strength);
    contours(g, Array.from({ length: 14 }, (_, i) => 0.28 + i * 0.05));
    rivers(g, [{ points: [[-30, 372], [40, 392], [110, 452], [190, 470], [270, 486], [330, 560]], widthAt: t => 17 + 9 * t }]);
    columns.forEach((x, i) => {
      blurred(g, 9, () => inkLine(g, [[x, 10], [x + 4, 170], [x - 4, 340], [x, HEIGHT - 10]], () => 34, `rgba(255,250,236,${0.6 - 0.08 * i})`));
      inkLine(g, [[x, 20], [x + 4, 170], [x - 4, 340], [x, HEIGHT - 20]], t => 1.7 * Math.sin(Math.PI * t), alpha(BROWN, 0.36));
    });
    fill(g, sheet, linear(g, WIDTH - 90, 0, WIDTH, 0, [0, 'rgba(194,67,45,0)'], [1, 'rgba(194,67,45,.2)']));
    for (let y = 54; y < HEIGHT; y += 49) pennant(g, WIDTH - 27 + 3 * Math.sin(y), y, next);
  });
  stroke(g, sheet, darker('#D2BC8F', 0.1), 1.4);
} });
