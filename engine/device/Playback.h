#pragma once

#include <map>
#include <string>

/// Plays taps and keys from a file, each line at its second:
///
///     1 tap PlayButton      an error line when it isn't there or is covered; may be a path, and hold blanks
///     1.2 try Close Area    the same without the error line
///     1.5 tap 640 430       pixels from the upper left, as measured in a picture
///     2 down Right          names are those of `Key`
///     3 up Right
///     4 type Bolt
///     5 press 200 300       a finger that stays, moves and lets go
///     5.2 move 500 300
///     5.4 release
///     6 picture hit.png     saves what is seen then
///     7 skip 3600           moves the driven wall clock on by so many seconds
class Playback {
public:
    /// Throws std::runtime_error with the line that makes no sense.
    explicit Playback(const std::string& file);

    bool takesPictures() const;
    /// Everything up to this second.
    void Play(double seconds);

private:
    struct Step {
        std::string action;
        std::string text;
        float x = 0;
        float y = 0;
        double seconds = 0;
    };
    void Read(const std::string& line);
    void TapByName(const Step& step, double seconds);

    std::multimap<double, Step> m_steps;  // what is still to come, by its second
};
