/*
 * Checks how files, preferences and the device's key survive failed writes, killed processes,
 * damage and odd folders. Each test works in a fresh folder below the former data folder, and the
 * fixture puts the former path back. The preferences and the key find their place through
 * DataFolder::path, so changing the path is also how a new start of the game is imitated. Failures
 * are provoked for real, with limits, signals, child processes and folders that stand where files
 * belong.
 */
#include "engine/files/DataFolder.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <pwd.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <filesystem>
#include <fstream>

#include "engine/device/Application.h"
#include "engine/files/DeviceKey.h"
#include "engine/files/PreferenceStore.h"
#include "tests/HeardLog.h"

namespace {

/// Memory sticks have none.
bool hasLinks = true;

}  // namespace

// Takes the place of the C library's link() in this program. It does the same through linkat()
// until hasLinks is false, then fails with EPERM as a file system without hard links does.
extern "C" int link(const char* from, const char* to) noexcept {
    if (hasLinks) return linkat(AT_FDCWD, from, AT_FDCWD, to, 0);
    errno = EPERM;
    return -1;
}

namespace {

/// Each test has a data folder of its own.
class DataFolderTest : public testing::Test {
protected:
    // The remains of an earlier run go first, then the path is set, and StartAgain() comes last
    // because it works on the path that is set by then.
    DataFolderTest() {
        std::filesystem::remove_all(m_top);
        DataFolder::path(m_top + "/data");
        StartAgain();
    }
    ~DataFolderTest() override { DataFolder::path(m_before); }
    void Spoil(const std::string& name, const std::string& bytes) {
        std::ofstream(m_top + "/" + name, std::ios::binary) << bytes;
    }
    /// What the preferences look like to the next start.
    void StartAgain() {
        // Asking while another folder is set makes the store turn away from the values it holds in
        // memory. With the own path back, the next question is answered from the file.
        std::string own = DataFolder::path();
        DataFolder::path(own + "-other");
        PreferenceStore::Has("");
        DataFolder::path(own);
    }
    // Has to stand before m_top, which is built from it: members are initialized in the order of
    // their declaration.
    const std::string m_before = DataFolder::path();
    const std::string m_top = m_before + "/files-test";
};

TEST_F(DataFolderTest, KeepsWholeFiles) {
    EXPECT_EQ(DataFolder::Read("progress.dat"), std::nullopt);
    // The length is given because the zero byte would end the text after one letter. The line
    // break and the 0xff would show any conversion on the way.
    std::string bytes("a\0b\r\n\xff", 6);
    EXPECT_TRUE(DataFolder::Write("progress.dat", bytes));
    EXPECT_EQ(DataFolder::Read("progress.dat"), bytes);
    // An empty file is something else than a missing one, which reads as nullopt above.
    EXPECT_TRUE(DataFolder::Write("progress.dat", ""));
    EXPECT_EQ(DataFolder::Read("progress.dat"), "");
    HeardLog log;
    DataFolder::SetAside("progress.dat");
    EXPECT_FALSE(DataFolder::Exists("progress.dat"));
    EXPECT_TRUE(DataFolder::Exists("progress.dat.damaged"));
    DataFolder::Delete("progress.dat.damaged");
    EXPECT_FALSE(DataFolder::Exists("progress.dat.damaged"));
    // A name that leads out of the folder throws, while a write that merely fails returns false.
    EXPECT_THROW(DataFolder::Write("../outside", ""), std::invalid_argument);
}

TEST_F(DataFolderTest, LiesInAHomeAndIsForNobodyElse) {
    // Copied into a string, since setenv() may invalidate what getenv() has returned.
    const std::string home = std::getenv("HOME") ? std::getenv("HOME") : "";
    // A HOME such as "here" is no absolute path, so the home folder comes from the system's user
    // database instead.
    for (const char* useless : {"", "here"}) {
        setenv("HOME", useless, 1);
        DataFolder::path("");
        EXPECT_EQ(DataFolder::path(), getpwuid(getuid())->pw_dir + std::string("/.local/share/" GAME_NAME));
    }
    setenv("HOME", home.c_str(), 1);
    // Neither "own" nor "data" exists yet. The write creates them, and the data folder ends up
    // with the rights 0700.
    DataFolder::path(m_top + "/own/data");
    ASSERT_TRUE(DataFolder::Write("progress.dat", ""));
    EXPECT_EQ(std::filesystem::status(DataFolder::path()).permissions(), std::filesystem::perms::owner_all);
}

TEST_F(DataFolderTest, AFailedWriteIsToldAndLeavesTheOldFile) {
    ASSERT_TRUE(DataFolder::Write("progress.dat", "old"));
    // The new content is first written under this name and then takes the place of the old, so a
    // folder standing there makes the write fail before the old file is touched.
    std::filesystem::create_directory(DataFolder::path() + "/progress.dat.new");
    HeardLog log;
    EXPECT_FALSE(DataFolder::Write("progress.dat", "new"));
    EXPECT_EQ(DataFolder::Read("progress.dat"), "old");
    EXPECT_EQ(log.lines.size(), 1u);

    // A full disk takes the beginning.
    std::filesystem::remove(DataFolder::path() + "/progress.dat.new");
    rlimit limit = {};
    getrlimit(RLIMIT_FSIZE, &limit);
    // Two bytes let "ne" through and stop the third. The hard limit stays as it was, because an
    // ordinary process couldn't raise it again.
    const rlimit two = {2, limit.rlim_max};
    // The signal would end the process at the limit; ignored, it lets the write return an error
    // instead.
    auto* before = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &two);
    const bool isWritten = DataFolder::Write("progress.dat", "new");
    // Limit and signal are put back before anything is checked, since the report of a failed check
    // may go to a file too.
    setrlimit(RLIMIT_FSIZE, &limit);
    std::signal(SIGXFSZ, before);
    EXPECT_FALSE(isWritten);
    EXPECT_EQ(DataFolder::Read("progress.dat"), "old");
}

TEST_F(DataFolderTest, WhatIsSetAsideIsNeverOverwritten) {
    HeardLog log;
    for (const char* bytes : {"first", "second"}) {
        DataFolder::Write("progress.dat", bytes);
        DataFolder::SetAside("progress.dat");
    }
    // Takes its bytes from the caller: progress.dat itself has already been moved away by the
    // loop.
    DataFolder::SetCopyAside("progress.dat", "third");
    EXPECT_EQ(DataFolder::Read("progress.dat.damaged"), "first");
    EXPECT_EQ(DataFolder::Read("progress.dat.damaged2"), "second");
    EXPECT_EQ(DataFolder::Read("progress.dat.damaged3"), "third");
}

TEST_F(DataFolderTest, AFileThatCantBeReadEndsTheGame) {
    // A folder of that name exists but can't be read as a file. Taking it for missing would let
    // the game begin anew over what is there.
    std::filesystem::create_directories(DataFolder::path() + "/progress.dat");
    EXPECT_EXIT(DataFolder::Read("progress.dat"), testing::ExitedWithCode(1), "");
}

TEST_F(DataFolderTest, AFolderBelongsToOneProcess) {
    ASSERT_TRUE(DataFolder::Claim());
    // The child is forked while this process holds the claim, so its own claim must fail. Exit
    // code 7 tells that result from a success, which would give 0.
    EXPECT_EXIT(_exit(DataFolder::Claim() ? 0 : 7), testing::ExitedWithCode(7), "");
}

TEST_F(DataFolderTest, AProcessKilledWhileItSavesLeavesTheOldOrTheNewFile) {
    const std::string letters = "abcdefgh";
    ASSERT_TRUE(DataFolder::Write("progress.dat", std::string(300000, 'a')));
    // The waits differ from round to round so that the kill hits different moments of a write. The
    // remainder is taken before the sum: round 135 waits 500 + 4995 microseconds, round 136 only
    // 500 + 32.
    for (int round = 0; round < 200; ++round) {
        pid_t process = fork();
        // The child writes until it is killed and never gets past the loop. Each content repeats a
        // single letter, so a mixture of two writes would show.
        if (process == 0)
            for (size_t i = 0;; ++i)
                DataFolder::Write("progress.dat", std::string(300000, letters[i % letters.size()]));
        usleep(static_cast<useconds_t>(500 + round * 37 % 5000));
        kill(process, SIGKILL);
        // Without waiting for its end, the child might still be writing while the file is read.
        waitpid(process, nullptr, 0);
        // A missing file becomes an empty text and fails at the size check, before found[0] is
        // used.
        std::string found = DataFolder::Read("progress.dat").value_or("");
        ASSERT_EQ(found.size(), 300000u);
        ASSERT_EQ(found, std::string(300000, found[0]));
    }
    // What the last killed write has left behind must not block the next one.
    EXPECT_TRUE(DataFolder::Write("progress.dat", "new"));
}

TEST_F(DataFolderTest, PreferencesKeepTheirTypes) {
    std::string large(300000, 'x');
    PreferenceStore::SetInt("controls", -1);
    // A whole number, kept as a float on purpose: below it must read as 2.0 and yet not pass for
    // an int.
    PreferenceStore::SetFloat("speed", 2);
    // The last byte isn't valid UTF-8 and comes back as U+FFFD, the replacement character.
    PreferenceStore::SetText("name", "Zoë\xff");
    PreferenceStore::SetText("document", large);
    PreferenceStore::Flush();
    PreferenceStore::SetInt("late", 5);
    // Pausing saves as Flush() does, so "late" survives. "lost" is set after the last save and
    // goes with the memory.
    Application::paused();
    PreferenceStore::SetInt("lost", 5);
    StartAgain();
    EXPECT_EQ(PreferenceStore::GetInt("controls", 1), -1);
    EXPECT_EQ(PreferenceStore::GetFloat("speed"), 2);
    EXPECT_EQ(PreferenceStore::GetText("name"), "Zoë\uFFFD");
    EXPECT_EQ(PreferenceStore::GetText("document"), large);
    EXPECT_EQ(PreferenceStore::GetInt("late"), 5);
    EXPECT_FALSE(PreferenceStore::Has("lost"));
    // Another type reads as the default.
    EXPECT_EQ(PreferenceStore::GetInt("speed", 7), 7);
    EXPECT_EQ(PreferenceStore::GetText("controls", "none"), "none");
    PreferenceStore::Delete("controls");
    EXPECT_EQ(PreferenceStore::GetInt("controls", 1), 1);
}

TEST_F(DataFolderTest, DamagedPreferencesAreSetAside) {
    // The closing brace is missing. The first question reads the file, which is then moved away
    // and told once, and the answer is the default 4 instead of the 1 that could be guessed.
    ASSERT_TRUE(DataFolder::Write("preferences.json", "{ \"controls\": 1"));
    HeardLog log;
    EXPECT_EQ(PreferenceStore::GetInt("controls", 4), 4);
    EXPECT_TRUE(DataFolder::Exists("preferences.json.damaged"));
    EXPECT_EQ(log.lines.size(), 1u);
}

TEST_F(DataFolderTest, ProtectedTextsAreReadableWithThisDevicesKeyOnly) {
    std::string secret("to\0ken", 6);
    std::string text = DeviceKey::Protect(secret);
    EXPECT_EQ(DeviceKey::Reveal(text), secret);
    // The same secret gives another text each time, so texts can't be compared to find equal
    // secrets.
    EXPECT_NE(DeviceKey::Protect(secret), text);
    EXPECT_EQ(DeviceKey::Reveal(DeviceKey::Protect("")), "");

    struct stat file = {};
    // The key lies beside the data folder, named after it, and nobody but its owner may read or
    // write it.
    ASSERT_EQ(stat((m_top + "/data.key").c_str(), &file), 0);
    EXPECT_EQ(file.st_mode & 0777, 0600u);

    std::string changed = text;
    // Swaps in a letter that surely differs from the one already there.
    changed[10] = changed[10] == 'A' ? 'B' : 'A';
    for (const std::string& wrong : {changed, text.substr(4), std::string("x"), std::string()})
        EXPECT_EQ(DeviceKey::Reveal(wrong), std::nullopt);

    std::filesystem::remove(m_top + "/data.key");
    EXPECT_EQ(DeviceKey::Reveal(text), std::nullopt);

    // Somebody's own files may have these names.
    const std::string others[] = {"data.key", "data.key." + std::to_string(getpid())};
    for (const std::string& name : others) Spoil(name, "short");
    EXPECT_EQ(DeviceKey::Reveal(text), std::nullopt);
    EXPECT_EQ(DeviceKey::Reveal(DeviceKey::Protect(secret)), secret);
    for (const std::string& name : others) EXPECT_EQ(std::filesystem::file_size(m_top + "/" + name), 5u);
}

TEST_F(DataFolderTest, AMemoryStickKeepsTheKeyToo) {
    hasLinks = false;
    const std::string text = DeviceKey::Protect("token");
    // Links work again before the key is read, so the text depends on the key that was kept
    // without them.
    hasLinks = true;
    EXPECT_EQ(DeviceKey::Reveal(text), "token");
    EXPECT_TRUE(std::filesystem::remove(m_top + "/data.key"));
    // Once the key is gone nothing remains, neither a temporary file nor the data folder itself.
    EXPECT_TRUE(std::filesystem::is_empty(m_top));
}

TEST_F(DataFolderTest, TheKeyIsFoundWhicheverWayTheFolderIsWritten) {
    // Free of symbolic links and absolute, so that it still holds after the working folder has
    // changed.
    const std::string top = std::filesystem::canonical(m_before).string() + "/files-test";
    const std::string data = top + "/data", beside = data + ".key", inside = data + "/.key";
    std::filesystem::create_directories(data);
    std::filesystem::create_directory_symlink(data, top + "/link");
    const std::filesystem::path workingFolder = std::filesystem::current_path();
    std::filesystem::current_path(data);
    // Eight spellings of one folder. The last three count from the working folder, which is the
    // data folder itself.
    const std::string ways[] = {data,           data + "/", data + "//", top + "/link",
                                top + "/link/", ".",        "./",        "../data/"};
    // Leaves the path at the last spelling, so whoever needs a certain one has to set it again
    // afterwards.
    auto expectFound = [&](const std::string& text) {
        for (const std::string& way : ways) {
            DataFolder::path(way);
            EXPECT_EQ(DeviceKey::Reveal(text), "token") << way;
        }
    };
    for (const std::string& way : ways) {
        // Without its key each round has to make a new one, which all eight spellings must then
        // find at the same place.
        std::filesystem::remove(beside);
        DataFolder::path(way);
        expectFound(DeviceKey::Protect("token"));
        EXPECT_TRUE(std::filesystem::exists(beside)) << way;
    }

    // One that an older game has put inside, alone and beside a newer one.
    DataFolder::path(data);
    const std::string old = DeviceKey::Protect("token");
    std::filesystem::rename(beside, inside);
    expectFound(old);
    expectFound(DeviceKey::Protect("token"));
    // This key can't open the old text, so Reveal() has to try the one inside as well.
    Spoil("data.key", std::string(32, 'x'));
    expectFound(old);
    expectFound(DeviceKey::Protect("token"));

    // Nothing can be kept beside a folder in which a disk begins.
    std::filesystem::remove(beside);
    // A folder in the key's place stands for a place that can't be written, which leaves the
    // inside of the data folder.
    std::filesystem::create_directory(beside);
    for (const std::string& way : ways) {
        // Forces a new key in each round; the first time it removes the one that was moved here
        // above.
        std::filesystem::remove(inside);
        DataFolder::path(way);
        expectFound(DeviceKey::Protect("token"));
    }
    std::filesystem::current_path(workingFolder);
}

}  // namespace
