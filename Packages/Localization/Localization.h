#pragma once
#include "Localization/LocalizationSource.h"
#include "Reference/TextIds.h"
#include "Streams/Subject.h"
#include "Types/Map.h"

namespace Kvd::Localization {

struct LocalizationEntryNotFoundException : Exception {
    using Exception::Exception;
};

struct SettingSourceAndLocaleException : Exception {
    using Exception::Exception;
};

// The texts in the player's language, by their ids.
class ILocalization {
public:
    virtual ~ILocalization() = default;

    // The one that was asked for; the texts may be those of a similar one.
    virtual const Locale& locale() const = 0;
    // All texts may be others now.
    virtual Observable<> stringsChanged() const = 0;
    // Absent when there is none.
    virtual String TryGetString(const LocalizedStringId& id) const = 0;

    bool Contains(const LocalizedStringId& id) const { return !TryGetString(id).IsNull(); }
    // An error when there is none.
    String GetString(const LocalizedStringId& id) const;
    // Returns the text for showing on a screen: the id stands in for a missing text.
    String GetStringSafe(const LocalizedStringId& id) const;
    String GetStringSafe(const LocalizedStringId& id, const String& missing) const;
    // Like GetStringSafe, but an empty id gives an empty text.
    String GetStringOrEmpty(const LocalizedStringId& id) const { return id.IsEmpty() ? "" : GetStringSafe(id); }
};

class Localization final : public ILocalization {
public:
    Localization(Locale locale, std::shared_ptr<LocalizationSource> source);

    const std::shared_ptr<LocalizationSource>& source() const { return _source; }
    // When the texts can't be read, all stays as it was. Subscribers to stringsChanged must not call it.
    void SetSourceAndLocale(Locale locale, std::shared_ptr<LocalizationSource> source);

    const Locale& locale() const override { return _locale; }
    Observable<> stringsChanged() const override { return _stringsChanged; }
    String TryGetString(const LocalizedStringId& id) const override;

private:
    Map<String, String> _strings;
    std::shared_ptr<LocalizationSource> _source;
    Locale _locale;
    Subject<> _stringsChanged;
    bool _isTelling = false;
};

} // namespace Kvd::Localization

using Kvd::Localization::ILocalization;
