#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Format.h"

/// Notes for developers, in three levels and optional channels. Texts may hold "{0}" and colour tags.
class Log {
public:
    enum class Level { Information, Warning, Error };

    struct Line {
        Level level;
        std::string_view channel;
        std::string_view text;
    };

    template <class... Arguments>
    static void Info(std::string_view text, const Arguments&... arguments) {
        Log::In({}).Info(text, arguments...);
    }
    template <class... Arguments>
    static void Warning(std::string_view text, const Arguments&... arguments) {
        Log::In({}).Warning(text, arguments...);
    }
    template <class... Arguments>
    static void Error(std::string_view text, const Arguments&... arguments) {
        Log::In({}).Error(text, arguments...);
    }

    /// `Log::In("network").Error("no answer from {0}", host);`
    class In {
    public:
        explicit In(std::string_view channel) : m_channel(channel) {}
        template <class... Arguments>
        void Info(std::string_view text, const Arguments&... arguments) const {
            Add(Level::Information, text, arguments...);
        }
        template <class... Arguments>
        void Warning(std::string_view text, const Arguments&... arguments) const {
            Add(Level::Warning, text, arguments...);
        }
        template <class... Arguments>
        void Error(std::string_view text, const Arguments&... arguments) const {
            Add(Level::Error, text, arguments...);
        }

    private:
        template <class... Arguments>
        void Add(Level level, std::string_view text, const Arguments&... arguments) const {
            if (!IsHeard(level)) return;
            if constexpr (sizeof...(Arguments) == 0)
                Write({level, m_channel, text});
            else
                Write({level, m_channel, Format(text, arguments...)});
        }
        std::string_view m_channel;
    };

    /// Lines below this level reach neither console nor file. Listeners hear everything.
    static void consoleLevel(Level level);
    /// Also writes to a file from now on.
    static void ToFile(const std::string& path);

    /// Hears every line while it lives, on whatever thread writes it. The newest listener may keep a line
    /// from the console by returning true.
    class Listener {
    public:
        explicit Listener(std::function<bool(const Line&)> hear);
        ~Listener();
        Listener(const Listener&) = delete;

    private:
        friend class Log;
        std::function<bool(const Line&)> m_hear;
    };

private:
    static bool IsHeard(Level level);
    static void Write(const Line& line);
};
