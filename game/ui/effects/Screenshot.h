#pragma once

class Picture;

/// Draws what the cameras show on the screen into a picture of any size. Overlays are left out.
void DrawScreenInto(Picture& picture);
