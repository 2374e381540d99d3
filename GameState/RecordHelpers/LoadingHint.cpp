#include "RecordHelpers/LoadingHint.h"

using Kvd::Challenge::Reference::GameplayType;

LocalizedStringId GetLoadingHint(const Portable::Reference::GameConfigRef& config, GameplayType type) {
    switch (type) {
    case GameplayType::Tutorial: return {};
    case GameplayType::HordeEvent: return config.lidLoadingHintNoSessionRestore;
    default: return config.lidLoadingHintSessionRestore;
    }
}
