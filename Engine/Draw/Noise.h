#pragma once

// Smooth gradient noise from 0 to 1, with features about one unit wide. It is 0.5 at whole coordinates, and the same on
// every run.
float GradientNoise(float x, float y);
