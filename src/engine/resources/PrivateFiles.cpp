#include "engine/resources/PrivateFiles.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <fcntl.h>
#include <fnmatch.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <memory>

namespace files = std::filesystem;

using Step = PrivateFiles::Step;

namespace {

struct VanishingFolder {
  VanishingFolder() {
    std::string pattern = files::temp_directory_path() / "dogs-XXXXXX";
    path = mkdtemp(pattern.data()) ? pattern : pattern + std::to_string(getpid());
  }
  ~VanishingFolder() {
    std::error_code ignored;
    files::remove_all(path, ignored);
  }
  files::path path;
};

}  // namespace

static const files::path& Folder() {
  if (!PrivateFiles::folder.empty()) return PrivateFiles::folder;
  static const VanishingFolder vanishing;
  return PrivateFiles::folder = vanishing.path;
}

void PrivateFiles::UsePlayersFolder() {
  const std::unique_ptr<char, void (*)(void*)> path(SDL_GetPrefPath(nullptr, "Dogs"), SDL_free);
  folder = path ? path.get() : "private";
}

bool PrivateFiles::Claim() {
  std::error_code ignored;
  files::create_directories(Folder(), ignored);
  const int claimed = open(Folder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);  // stays open
  return flock(claimed, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;           // some file systems have no locks
}

static files::path PathOf(const std::string& name) {
  return Folder() / files::path(name).relative_path();
}

[[noreturn]] static void Refuse(const std::string& name, int error) {
  throw FileError(name + ": " + std::strerror(error) + ".");
}
static void Check(const std::string& name, std::error_code error) {
  if (error) throw FileError(name + ": " + error.message() + ".");
}
static void Before(Step step, const std::string& name) {
  if (const int error = PrivateFiles::trouble ? PrivateFiles::trouble(step) : 0) Refuse(name, error);
}

namespace {

/// An open file that reports what goes wrong.
class File {
 public:
  File(const std::string& name, int mode) : name(name) {
    Before(Step::Open, name);
    number = open(PathOf(name).c_str(), mode | O_CLOEXEC, 0600);
    if (number < 0) Refuse(name, errno);
  }
  ~File() { close(number); }

  std::string ReadAll() const {
    Before(Step::Read, name);
    std::string bytes;
    for (char part[65536];;) {
      const ssize_t count = read(number, part, sizeof part);
      if (count < 0) Refuse(name, errno);
      if (count == 0) return bytes;
      bytes.append(part, size_t(count));
    }
  }
  void WriteAll(std::string_view bytes) const {
    Before(Step::Write, name);
    while (!bytes.empty()) {
      const ssize_t count = write(number, bytes.data(), bytes.size());
      if (count < 0) Refuse(name, errno);
      bytes.remove_prefix(size_t(count));
    }
    Sync(Step::Sync);  // on the disk itself, before another file is given up for it
  }
  void Sync(Step step) const {
    Before(step, name);
    if (fsync(number) && errno != EINVAL) Refuse(name, errno);  // some file systems have no such thing
  }

 private:
  const std::string name;
  int number = -1;
};

}  // namespace

std::vector<std::string> PrivateFiles::List(const std::string& pattern) {
  std::vector<std::string> names;
  std::error_code ignored;  // no folder yet, no files
  for (const auto& entry : files::directory_iterator(Folder(), ignored))
    if (entry.is_regular_file(ignored) && fnmatch(pattern.c_str(), entry.path().filename().c_str(), 0) == 0)
      names.push_back(entry.path().filename());
  std::ranges::sort(names);
  return names;
}

bool PrivateFiles::Exists(const std::string& name) {
  std::error_code ignored;
  return files::is_regular_file(PathOf(name), ignored);
}

std::string PrivateFiles::Read(const std::string& name) {
  return File(name, O_RDONLY).ReadAll();
}

void PrivateFiles::Write(const std::string& name, const std::string& bytes) {
  std::error_code error;
  files::create_directories(Folder(), error);
  Check(name, error);
  const std::string draft = name + unfinished;
  try {
    File(draft, O_WRONLY | O_CREAT | O_TRUNC).WriteAll(bytes);
    Move(draft, name);
  } catch (const FileError&) {
    files::remove(PathOf(draft), error);
    throw;
  }
}

void PrivateFiles::Copy(const std::string& name, const std::string& newName) {
  Write(newName, Read(name));
}

void PrivateFiles::Move(const std::string& name, const std::string& newName) {
  Before(Step::Rename, name);
  std::error_code error;
  files::rename(PathOf(name), PathOf(newName), error);
  Check(name, error);
  File(".", O_RDONLY | O_DIRECTORY).Sync(Step::SyncFolder);
}

void PrivateFiles::Delete(const std::string& name) {
  Before(Step::Delete, name);
  if (unlink(PathOf(name).c_str())) Refuse(name, errno);
}
