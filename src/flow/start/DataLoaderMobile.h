#pragma once

#include "flow/start/DataLoader.h"

/// Loads the game on a phone or a desktop computer. That works without a server, because the saved game is on
/// the device.
class DataLoaderMobile : public DataLoader {
public:
    using DataLoader::DataLoader;
    Promise<> Load(PreloaderScreen* preloader) override;

private:
    void CreateServiceProvider(bool relogin) override;
    static void InitAnalytics();
    static void CheckSSK();
};
