#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/base/Vector.h"

class Camera;
struct Bitmap;

/// For tests that look at what was drawn. Each begins with an empty scene, its clocks driven by hand, and a
/// screen of 1280 × 720.
class PictureTest : public testing::Test {
protected:
    PictureTest();
    ~PictureTest() override;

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
