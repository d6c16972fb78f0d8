#pragma once

#include <string>

/// Random secrets that belong to this device or to its user. They are kept in Folders::Device, so they
/// outlast a new installation. Other users of the device can't read them.
class LastingSecret {
public:
    /// The secret for this purpose. Each persistent folder has its own, as if it were a device.
    static std::string OfDevice(const std::string& purpose);
    /// The same secret as OfDevice gives, or "" if its file can't be read or written.
    static std::string KeptOfDevice(const std::string& purpose);
    /// Returns the secret for this purpose. All persistent folders of one user share this secret.
    static std::string OfPerson(const std::string& purpose);
};
