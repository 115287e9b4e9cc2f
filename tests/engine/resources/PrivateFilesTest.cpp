#include "engine/resources/PrivateFiles.h"

#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>

#include "engine/base/Log.h"
#include "engine/resources/Preferences.h"

using testing::ElementsAre;

struct PrivateFilesTest : testing::Test {
  PrivateFilesTest() {
    PrivateFiles::folder = std::filesystem::temp_directory_path() / ("private" + std::to_string(getpid()));
    Log::isPrinted = false;
  }
  ~PrivateFilesTest() override {
    std::filesystem::remove_all(PrivateFiles::folder);
    PrivateFiles::folder.clear();
    Log::isPrinted = true;
  }
};

/// No file can grow beyond some bytes, as on a full disk.
struct FullDisk {
  explicit FullDisk(rlim_t most) {
    signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit limit{most, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
  rlimit before;
};

TEST_F(PrivateFilesTest, KeepBytesAndNames) {
  EXPECT_TRUE(PrivateFiles::List("*").empty());
  const std::string bytes("a\0b\r\n\xff", 6);
  PrivateFiles::Write("/Save_1.dat", bytes);  // a name is a name, with or without a slash
  PrivateFiles::Copy("Save_1.dat", "Save_0.dat");
  PrivateFiles::Write("notes.txt", "");
  EXPECT_THAT(PrivateFiles::List("Save*.dat"), ElementsAre("Save_0.dat", "Save_1.dat"));
  PrivateFiles::Write("Save_1.dat", "new");
  PrivateFiles::Move("Save_0.dat", "Save_1.dat");
  EXPECT_EQ(PrivateFiles::Read("Save_1.dat"), bytes);
  PrivateFiles::Delete("Save_1.dat");
  EXPECT_FALSE(PrivateFiles::Exists("Save_1.dat") || PrivateFiles::Exists("Save_0.dat"));
}

TEST_F(PrivateFilesTest, AFullDiskHarmsNothing) {
  PrivateFiles::Write("Save.dat", "precious");
  {
    const FullDisk full(100'000);
    EXPECT_THROW(PrivateFiles::Write("Save.dat", std::string(200'000, 'x')), FileError);
    EXPECT_THROW(PrivateFiles::Write("Other.dat", std::string(200'000, 'x')), FileError);
  }
  EXPECT_EQ(PrivateFiles::Read("Save.dat"), "precious");
  EXPECT_THAT(PrivateFiles::List("*"), ElementsAre("Save.dat"));

  for (const auto& refused : std::vector<std::function<void()>>{
           [] { PrivateFiles::Read("Missing"); }, [] { PrivateFiles::Copy("Missing", "New"); },
           [] { PrivateFiles::Move("Missing", "New"); }, [] { PrivateFiles::Delete("Missing"); }})
    EXPECT_THROW(refused(), FileError);
  PrivateFiles::folder /= "Save.dat";  // where a folder cannot be
  EXPECT_THROW(PrivateFiles::Write("New", ""), FileError);
  PrivateFiles::folder = PrivateFiles::folder.parent_path();
}

TEST_F(PrivateFilesTest, BelongToOneGameUntilItEndsOrCrashes) {
  int ends[2];
  ASSERT_EQ(pipe(ends), 0);
  const pid_t game = fork();
  if (game == 0) {
    const bool isMine = PrivateFiles::Claim();
    write(ends[1], &isMine, 1);
    pause();
  }
  bool isClaimed = false;
  ASSERT_EQ(read(ends[0], &isClaimed, 1), 1);
  EXPECT_TRUE(isClaimed);
  EXPECT_FALSE(PrivateFiles::Claim());
  kill(game, SIGKILL);
  waitpid(game, nullptr, 0);
  EXPECT_TRUE(PrivateFiles::Claim());
}

TEST_F(PrivateFilesTest, PreferencesStayOnTheDisk) {
  EXPECT_EQ(Preferences::Number("sfxVolume", 1), 1);
  Preferences::Set("sfxVolume", 0.1f);
  Preferences::Set("XInvert", 1);
  Preferences::Set("name", std::string("Wölfchen \"W\""));
  Preferences::Set("old", 3);
  Preferences::Forget("old");
  const auto folder = std::exchange(PrivateFiles::folder, "/nowhere");
  EXPECT_EQ(Preferences::Whole("XInvert", 7), 7);
  PrivateFiles::folder = folder;  // read anew, as after a start
  EXPECT_EQ(Preferences::Number("sfxVolume"), 0.1f);
  EXPECT_EQ(Preferences::Whole("XInvert"), 1);
  EXPECT_EQ(Preferences::Text("name"), "Wölfchen \"W\"");
  EXPECT_EQ(Preferences::Whole("name", 5), 5);
  EXPECT_EQ(Preferences::Whole("old", 5), 5);

  // A damaged file is reported and costs the settings, but not the game.
  for (const auto& [damage, complaint] : std::map<std::string, std::string>{
           {"{ \"XInvert\": ", "preferences.json:1: this is not valid JSON"},
           {std::string(200'000, '['), "preferences.json:1: too many lists and records stand inside each other"}}) {
    std::ofstream(PrivateFiles::folder / "preferences.json") << damage;
    PrivateFiles::folder = "/nowhere";
    Preferences::Whole("XInvert");
    PrivateFiles::folder = folder;
    EXPECT_EQ(Preferences::Whole("XInvert", 4), 4);
    EXPECT_TRUE(Log::Has(complaint));
  }
  Preferences::Set("XInvert", 2);
  EXPECT_EQ(Preferences::Whole("XInvert"), 2);
}
