/*
 * Spreads work over threads and runs other programs. ForEach shares one counter among its threads,
 * gathers the messages of failed calls while the rest goes on, and throws them together at the
 * end. Run starts one program, waits for it and returns what it printed, errors included; it
 * shares nothing between calls, so the work of ForEach can call it.
 */
#include "tools/makecontent/Work.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <stdexcept>
#include <thread>

void ForEach(int count, const std::function<void(int)>& work) {
    std::atomic<int> next = 0;
    std::mutex mutex;
    std::string failures;
    const auto run = [&] {
        for (int i = next++; i < count; i = next++) {
            try {
                work(i);
            } catch (const std::exception& error) {
                const std::lock_guard lock(mutex);
                failures += (failures.empty() ? "" : "\n") + std::string(error.what());
            }
        }
    };
    // With 8 cores and a count of 3 this makes 2 threads, as the caller is the third. An unknown
    // number of cores comes as 0 and makes none.
    std::vector<std::jthread> others(
        std::clamp<int>(std::thread::hardware_concurrency(), 1, std::max(count, 1)) - 1);
    for (std::jthread& other : others) other = std::jthread(run);
    run();
    // Joins the threads, so failures is complete and can be read without the lock.
    others.clear();
    if (!failures.empty()) throw std::runtime_error(failures);
}

std::string Run(const std::vector<std::string>& words) {
    std::vector<char*> arguments;
    for (const std::string& word : words) arguments.push_back(const_cast<char*>(word.c_str()));
    arguments.push_back(nullptr);

    int ends[2];
    // Without O_CLOEXEC a program started by another thread could inherit the writing end and keep
    // the read below from ending.
    if (pipe2(ends, O_CLOEXEC) != 0) throw std::runtime_error("no pipe for " + words[0]);
    posix_spawn_file_actions_t streams;
    posix_spawn_file_actions_init(&streams);
    posix_spawn_file_actions_addopen(&streams, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_adddup2(&streams, ends[1], STDOUT_FILENO);
    posix_spawn_file_actions_adddup2(&streams, ends[1], STDERR_FILENO);
    pid_t process = 0;
    const int refused =
        posix_spawnp(&process, words[0].c_str(), &streams, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&streams);
    close(ends[1]);

    std::string text;
    char buffer[4096];
    // Reads to the end before waitpid, since a program that has filled the pipe waits for a reader
    // and would not exit.
    while (const ssize_t size = refused ? 0 : read(ends[0], buffer, sizeof buffer)) {
        if (size > 0) text.append(buffer, size);
        if (size < 0 && errno != EINTR) break;
    }
    close(ends[0]);
    if (refused) throw std::runtime_error(words[0] + " cannot be started; tools/install installs it");

    int status = 0;
    waitpid(process, &status, 0);
    if (status != 0) throw std::runtime_error(words[0] + " failed: " + text);
    return text;
}
