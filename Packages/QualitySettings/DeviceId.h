#pragma once

namespace Kvd::QualitySettings {

// Classes of devices. Their numbers index `knownDevicesQualities` in stored configurations, so the order is fixed. This
// program sorts every machine into one of the tiers.
// clang-format off
enum class DeviceId : int32_t {
    Invalid = -1, Unknown, pc, iOSUnsupported, iPhoneUnknown, iPadUnknown, iPodUnknown, iPhone4S, iPhone5, iPhone5C,
    iPhone5S, iPhone6, iPhone6S, iPhone6Plus, iPhone6SPlus, iPhoneSE, iPhone7, iPhone7Plus, iPod5, iPod6, iPad2,
    iPad3, iPad4, iPadAir, iPadAir2, iPadPro, iPadPro10inch, iPadMini, iPadMini2, iPadMini3, iPadMini4,
    androidUnknown, androidTier0, androidTier1, androidTier2, androidTier3, androidTier4, androidTier5,
    androidTier6, iPhone8, iPhone8Plus, iPhoneX, iPadPro2Gen, iPadPro10Inch2Gen, iPhoneXS, iPhoneXSMax, iPhoneXR,
    iPadPro11Inch, iPadPro3Gen, iPhone11, iPhone11Pro, iPhone11ProMax, iPad5, iPad6, iPad7, iPod7,
    iPadPro11Inch2Gen, iPadPro4Gen, iPadAir3Gen, iPadMini5Gen, iPhoneSE2Gen, iPhone12Mini, iPhone12, iPhone12Pro,
    iPhone12ProMax, iPad8Gen, iPadAir4Gen, iPad9Gen, iPadMini6Gen, iPhone13, iPhone13Mini, iPhone13Pro,
    iPhone13ProMax, iPadPro5Gen, iPadPro11Inch3Gen, iPhoneSE3Gen, iPadAir5Gen, Web, iPhone14, iPhone14Plus,
    iPhone14Pro, iPhone14ProMax, iPadPro6Gen, iPadPro11Inch4Gen, iPad10Gen, iPhone15, iPhone15Plus, iPhone15Pro,
    iPhone15ProMax,
};
// clang-format on

} // namespace Kvd::QualitySettings
