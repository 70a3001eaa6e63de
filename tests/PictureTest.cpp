/*
 * Draws scenes into an off-screen window and compares the frame with a stored PNG. The window and
 * the renderer are shared by the whole test process, while each test sets the screen size anew.
 * The comparison forgives small differences spread over the picture, but neither many wrong pixels
 * nor one place that is clearly off.
 */
#include "tests/PictureTest.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/objects/Asset.h"

namespace {

/// The largest difference of a channel.
int Difference(const uint8_t* a, const uint8_t* b) {
    // Alpha, the fourth channel, is not compared.
    int largest = 0;
    for (int channel = 0; channel < 3; ++channel)
        largest = std::max(largest, std::abs(a[channel] - b[channel]));
    return largest;
}

/// "" when both look the same.
std::string Compare(const Bitmap& drawn, const Bitmap& wanted, Bitmap& difference) {
    if (drawn.width != wanted.width || drawn.height != wanted.height) return "the size differs";
    difference = Bitmap(drawn.width, drawn.height);
    int wrong = 0, worstBlock = 0;
    // Blocks of 8 × 8 pixels find a small place that differs strongly, which the count of wrong
    // pixels alone would let pass.
    for (int top = 0; top < drawn.height; top += 8)
        for (int left = 0; left < drawn.width; left += 8) {
            int sum = 0;
            for (int y = top; y < std::min(top + 8, drawn.height); ++y)
                for (int x = left; x < std::min(left + 8, drawn.width); ++x) {
                    int own = Difference(drawn.At(x, y), wanted.At(x, y));
                    sum += own;
                    wrong += own > 8;
                    uint8_t* shown = difference.At(x, y);
                    // Differences are shown as grey, four times as strong: 10 becomes 40, and from
                    // 64 on it is white.
                    shown[0] = shown[1] = shown[2] = static_cast<uint8_t>(std::min(own * 4, 255));
                    shown[3] = 255;
                }
            // Divides by 64 even for a block cut off by the edge, so such a block weighs less.
            worstBlock = std::max(worstBlock, sum / 64);
        }
    // More than one pixel in a thousand: at 1280 × 720, 921 wrong pixels pass and 922 fail.
    if (wrong * 1000 > drawn.width * drawn.height) return std::to_string(wrong) + " pixels differ";
    // A block whose 64 pixels are all off by 25 fails here, though 64 wrong pixels are far below
    // the limit above.
    if (worstBlock > 24) return "a place differs by " + std::to_string(worstBlock);
    return "";
}

}  // namespace

void PictureTest::OpenWindow() {
    // Large enough for every size that a test asks for, and kept to the end, since the driver can't come
    // twice.
    static Window* window = nullptr;
    if (window) return;
    // The screen size is kept across the making of the window, so a test that opens it midway goes
    // on with its own size.
    Vector2 size = Screen::size();
    window = new Window(Window::Kind::OffScreen, {2400, 1080});
    Screen::size(size);
    Renderer::Start();
}

PictureTest::PictureTest() {
    OpenWindow();
    Screen::size({1280, 720});
}

void PictureTest::OpenScene(const std::string& name) {
    auto operation = Scenes::Load(name);
    // Loading moves on with the frames run here; yielding lets other threads work in between.
    while (!operation->isDone()) {
        Frame::RunDriven();
        std::this_thread::yield();
    }
    // A failed assertion leaves this function but not the test, which goes on without the scene.
    ASSERT_EQ(operation->failure(), "");
}

Camera& PictureTest::AddCamera(float size, Vector2 position) {
    auto& camera = Create<Camera>("Camera");
    camera.object().position(position);
    camera.size(size);
    return camera;
}

Bitmap PictureTest::Draw(int frames) {
    Frame::RunDriven(frames);
    return Renderer::ReadFrame();
}

void PictureTest::ExpectPicture(const std::string& name, const Bitmap& drawn) {
    namespace fs = std::filesystem;
    fs::path house = fs::path(Content::folder()).parent_path().parent_path();
    fs::path stored = house / "tests/pictures" / (name + ".png");
    fs::path left = house / "build/pictures" / (name + ".png");
    fs::create_directories(left.parent_path());
    // Saved before any comparison, so the drawn picture can be looked at even when the stored one
    // is missing or differs.
    ASSERT_TRUE(drawn.Save(left));
    // An accepted picture still goes through the comparison below, now against itself.
    if (std::getenv("ACCEPT_PICTURES")) {
        fs::create_directories(stored.parent_path());
        fs::copy_file(left, stored, fs::copy_options::overwrite_existing);
    }
    std::ifstream stream(stored, std::ios::binary);
    ASSERT_TRUE(stream) << stored << " is missing; ACCEPT_PICTURES=1 makes it";
    std::string bytes(std::istreambuf_iterator<char>(stream), {});
    Bitmap difference;
    std::string problem = Compare(drawn, Bitmap::FromPng(bytes), difference);
    if (problem.empty()) return;
    difference.Save(left.parent_path() / (name + "-difference.png"));
    ADD_FAILURE() << name << ": " << problem << "; see " << left;
}
