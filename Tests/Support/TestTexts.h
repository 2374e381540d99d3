#pragma once
#include "Localization/Localization.h"

namespace Tests {

// Nothing but these texts.
class TestTexts final : public ILocalization {
public:
    explicit TestTexts(Map<String, String> texts) : _texts(std::move(texts)) {}

    const Kvd::Localization::Locale& locale() const override { return Kvd::Localization::Locale::Null; }
    Observable<> stringsChanged() const override { return _stringsChanged; }
    String TryGetString(const LocalizedStringId& id) const override {
        const String* text = _texts.Find(id.id);
        return text ? *text : String();
    }

    void Change(Map<String, String> texts) {
        _texts = std::move(texts);
        _stringsChanged.OnNext();
    }

private:
    Map<String, String> _texts;
    Subject<> _stringsChanged;
};

} // namespace Tests
