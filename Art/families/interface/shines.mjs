// Draws rays of light and a gold coin, for visual effects.
import { around, blurred, disc, fill, radial, stroke } from '../../lib/canvas.mjs';
import { roundRect } from '../../lib/shapes.mjs';
import { centred, SOFT } from '../../lib/picture.mjs';
import { TURN } from '../../lib/random.mjs';

const RADIUS = 126;
const light = (g, radius, strength) => radial(g, 0, 0, 0, radius, [0, `rgba(255,248,214,${strength})`],
  [0.35, `rgba(255,214,110,${strength * 0.85})`], [0.7, `rgba(240,172,52,${strength * 0.35})`], [1, 'rgba(232,160,40,0)']);

/** A wheel of `count` rays, every other one shorter; `breadth` is the part of the circle that they cover. */
export const shine = (count, breadth) => centred([256, 256], g => {
  fill(g, disc(0, 0, RADIUS * 0.62), light(g, RADIUS * 0.62, 0.9));
  const half = RADIUS * Math.tan(TURN / count * breadth / 2);
  for (const [length, turn] of [[RADIUS, 0], [RADIUS * 0.74, TURN / count]])
    blurred(g, 1.2, () => around(g, count / 2, () => fill(g, `M0 0 L${-half} ${-RADIUS} L${half} ${-RADIUS} Z`, light(g, length, 1)), turn));
}, { pixelSize: SOFT });

/** A gold coin with a square hole. */
export const coin = () => centred([40, 40], g => {
  fill(g, disc(0, 0, 18), radial(g, -6, -7, 0, 28, [0, '#FFF0BC'], [0.5, '#E3B650'], [1, '#8E5E1C']));
  stroke(g, disc(0, 0, 18), '#4A310D', 2);
  stroke(g, disc(0, 0, 13.6), 'rgba(110,72,20,.6)', 1.3);
  fill(g, roundRect(-4.6, -4.6, 9.2, 9.2, 1), '#4A310D');
});
