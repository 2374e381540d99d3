#include "Types/Describe.h"
#include "Ui/InputField.h"

namespace Kvd::UiExt {

// Refuses characters outside the basic multilingual plane, which most emoji are.
class InputFieldEmojiFilter final : public Component {
public:
    Handle<InputField> myInputField; // without one, that of its own object

private:
    void Start() override {
        if (!myInputField) myInputField = Object().GetComponent<InputField>();
        myInputField->validate = [earlier = std::move(myInputField->validate)](
                                     const String& text, int32_t index, char32_t typed) {
            const char32_t character = earlier ? earlier(text, index, typed) : typed;
            return character > 0xFFFF ? U'\0' : character;
        };
    }
};
DESCRIBE(InputFieldEmojiFilter, BASE(Component) FIELDS(myInputField))

} // namespace Kvd::UiExt
