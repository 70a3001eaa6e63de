#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/objects/Event.h"

/// The running program: it reads the options, opens a window or works without one, and makes frame after
/// frame until somebody quits.
///
///     Application application(argc, argv);
///     …
///     return application.Run();
class Application {
public:
    /// Prints the options and ends the process with code 2 when the line has an unknown one. On a machine
    /// without a display the line begins with `withoutDisplay`.
    Application(int argc, char** argv, const std::vector<std::string>& withoutDisplay = {"--headless"});
    ~Application();
    Application(const Application&) = delete;

    /// Once it is settled which folder this run uses, and before anything is written there. Ends the process
    /// when another game has it.
    void ClaimDataFolder();

    /// Runs until somebody quits, then ends all objects. Gives the exit code.
    int Run();

    /// This frame is the last one. All quit handlers run before anything is destroyed.
    static void Quit(int code = 0);
    static bool isQuitting();
    /// Tells the player and ends the process at once. No handler runs, so nothing is saved.
    [[noreturn]] static void Abort(const std::string& message, int code = 1);
    /// Saves as at any other end, and ends the process at once.
    [[noreturn]] static void LoseDisplay();

    /// Saves what this frame shows.
    static void TakePicture(const std::string& file);

    /// No window, no sound, and clocks that run as fast as the machine can.
    static bool isHeadless();
    /// The command line names the folder for the game's files.
    static bool isDataChosen();
    /// The game's files go into a new folder that is gone at the end.
    static void ForgetData();
    /// What the game's draws began with.
    static uint64_t seed();

    /// Tells its listeners in the order of their places, lower first.
    class Moment {
    public:
        template <class T, class B>
        void Add(int place, T* object, void (B::*method)()) {
            Add(place, Handler<>(object, method));
        }
        template <class T, class B>
        void Remove(T* object, void (B::*method)()) {
            Handler<> handler(object, method);
            std::erase_if(m_listeners, [&](const Listener& one) { return one.handler == handler; });
        }
        void operator()();

    private:
        struct Listener {
            int place;
            Handler<> handler;
        };
        void Add(int place, Handler<> handler);
        std::vector<Listener> m_listeners;
    };

    /// The window is hidden or the phone shows something else. No frames run until it is seen again.
    static Moment paused;
    static Moment resumed;
    static Moment quitting;

private:
    static void Close();
};
