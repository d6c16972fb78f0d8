/*
 * Checks the device layer: the facts about the machine are filled in, locale strings map to
 * language numbers, web and market addresses reach the opener while others are refused, and
 * clipboard text comes back unchanged. The address opener is shared state of Device, so the test
 * that installs one puts nullptr back at its end.
 */
#include "engine/device/Device.h"

#include <gtest/gtest.h>

TEST(Device, KnowsItself) {
    const Device::Facts& facts = Device::About();
    EXPECT_FALSE(facts.system.empty());
    EXPECT_FALSE(facts.processor.empty());
    EXPECT_GT(facts.memory, 0);
    EXPECT_LE(facts.battery, 1);
}

// The region can change the number: zh alone gives 6, zh_CN 40 and zh_TW 41. Unknown and empty
// locales both give 42.
TEST(Device, LanguagesByLocale) {
    const std::pair<const char*, int> cases[] = {
        {"ru_RU.UTF-8", 30}, {"en_GB", 10}, {"C.UTF-8", 10},  {"nb_NO", 26}, {"zh_CN.UTF-8", 40},
        {"zh", 6},           {"zh_TW", 41}, {"sr@latin", 31}, {"af", 0},     {"vi", 39},
        {"tlh_XX", 42},      {"", 42},      {"hi_IN", 43}};
    for (const auto& [locale, number] : cases) EXPECT_EQ(Device::LanguageNumber(locale), number) << locale;
}

TEST(Device, OpensAddressesButNoFiles) {
    // Static, so that the opener below can reach it without a capture.
    static std::vector<std::string> opened;
    Device::SetAddressOpener([](const std::string& address) {
        opened.push_back(address);
        return Promise<bool>::Resolved(true);
    });
    EXPECT_TRUE(Device::OpenAddress("https://example.com/?a=1").Get());
    EXPECT_TRUE(Device::OpenAddress("market://details?id=game").Get());
    for (const char* address : {"", "--help", "/bin/sh", "file:///bin/sh", "FILE:/bin/sh", "https://a b"})
        EXPECT_FALSE(Device::OpenAddress(address).Get()) << address;
    // The two accepted addresses alone arrived, so the refusals came before the opener was called.
    EXPECT_EQ(opened.size(), 2u);
    Device::SetAddressOpener(nullptr);
}

TEST(Device, Clipboard) {
    Device::SetClipboard("копия");
    EXPECT_EQ(Device::Clipboard(), "копия");
}
