#pragma once

#include <functional>
#include <vector>

class AudioSource;
class Voice;

/// Where all sounds are heard: the machine's sound device, or a buffer that somebody reads. While neither is
/// open, sounds go on in silence, at the same pace.
class AudioOutput {
public:
    /// How many sounds are heard at once. When all are taken, the oldest that doesn't loop gives way.
    static constexpr int voices = 64;

    /// Stays silent on a machine without sound. The device takes its time, in which this thread does the
    /// work.
    static void OpenDuring(const std::function<void()>& work);
    /// Sounds are made only when they are asked for by `Render`.
    static void OpenBuffer(int rate);
    static void Close();

    /// While the game isn't seen.
    static void Pause(bool isPaused);

    /// The next samples, left and right in turn.
    static std::vector<float> Render(int samples);

private:
    friend class AudioSource;
    friend struct AudioWork;

    static void Begin(AudioSource& source);
    /// What has ended by itself rings out, the rest fades.
    static void End(AudioSource& source, bool ringsOut = false);
    /// Moves all positions on by the time of this frame.
    static void MoveOn();
    /// Lets the device follow what the frame has changed.
    static void Follow();
    static void Hear(AudioSource& source);
    static Voice* FindVoice();
    /// A device that was lost, such as a headset, is opened anew: by then the system has chosen another.
    static bool IsOpen();
};
