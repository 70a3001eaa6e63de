#pragma once

#include <string>

#include "engine/graphics/Bitmap.h"
#include "tests/WorldTest.h"

class Camera;

/// For tests that look at what was drawn. The screen has 1280 × 720 pixels.
class PictureTest : public WorldTest {
public:
    /// From now on frames that are seen are drawn.
    static void OpenWindow();

protected:
    PictureTest();

    /// Opens a scene of content and waits for it.
    static void OpenScene(const std::string& name);
    /// A camera that shows so many world units from its middle upwards.
    static Camera& AddCamera(float size = 6, Vector2 position = {});
    /// Runs frames and gives the last one's picture.
    static Bitmap Draw(int frames = 1);

    /// Compares with tests/pictures/NAME.png. What was drawn and where it differs stays in build/pictures/.
    /// With ACCEPT_PICTURES=1 in the environment the stored picture is replaced.
    static void ExpectPicture(const std::string& name, const Bitmap& drawn);
};
