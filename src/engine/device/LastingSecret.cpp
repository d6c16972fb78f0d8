#include "engine/device/LastingSecret.h"

#include "engine/core/Log.h"
#include "engine/data/Digest.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"

#include <map>

static std::string KeptIn(const std::string& name, bool mustLast = false) {
    const std::string path = Folders::Device() + "/" + name;
    // The secrets by path. They are also kept in memory, in case the disk can't store them.
    static std::map<std::string, std::string> known;
    std::string& secret = known[path];
    if (secret.empty()) secret = NewSecret();
    try {
        if (std::string kept = Files::ReadBytes(path); kept.size() == secret.size()) return secret = kept;
    } catch (const FileError& error) {
        if (error.IsClosed())
            // The file may hold a secret that can't be read now, and that must not be replaced.
            return mustLast ? "" : secret;
    }
    try {
        Files::MakeFolder(Folders::Device());
        Files::WriteBytes(path, secret);
    } catch (const FileError& error) {
        LogWarning(error.what());
        if (mustLast) return "";
    }
    return secret;
}

std::string LastingSecret::OfDevice(const std::string& purpose) {
    return KeptIn(Md5Text(Folders::Persistent()) + "-" + purpose);
}

std::string LastingSecret::KeptOfDevice(const std::string& purpose) {
    return KeptIn(Md5Text(Folders::Persistent()) + "-" + purpose, true);
}

std::string LastingSecret::OfPerson(const std::string& purpose) {
    return KeptIn(purpose);
}
