#pragma once

/// From now on the graphics driver neither takes pixels nor draws; everything that leads there goes on.
void IdleDriver();
