#pragma once

#include "flow/start/DataLoader.h"

/// The start on a phone, and on the desktop. It needs no server: the profile is on the device. Between its
/// steps it looks whether this copy of the game may still play.
class DataLoaderMobile : public DataLoader {
public:
    using DataLoader::DataLoader;
    Promise<> Load(PreloaderScreen* preloader) override;

private:
    void CreateServiceProvider(bool relogin) override;
    static void InitAnalytics();
    static void CheckSSK();
};
