#pragma once
#include "Streams/ReactiveProperty.h"

namespace Kvd::NewTransport {

// What subscribers to the backend's own messages receive.
struct ISubscribeNotification {};
struct IUnsubscribeNotification {};
template<class T> struct IMessageNotification {};

struct IBKSNotifier {
    virtual ~IBKSNotifier() = default;
};

} // namespace Kvd::NewTransport

namespace Kvd::Ibo {

// The backend sends nothing unasked: this is never connected, and its streams are silent for ever.
class BKSNotifierMock final : public NewTransport::IBKSNotifier {
public:
    template<class T> using Notifications = Observable<std::shared_ptr<T>>;

    Notifications<NewTransport::ISubscribeNotification> subscribeNotifications() const { return Silence(); }
    Notifications<NewTransport::IUnsubscribeNotification> unsubscribeNotifications() const { return Silence(); }
    template<class T> Notifications<NewTransport::IMessageNotification<T>> ObserveMessageNotifications() const {
        return Silence();
    }
    const ReadOnlyReactiveProperty<bool>& connected() const { return _connected; }

    void Disconnect() {}
    void Reconnect() {}

private:
    struct Silence {
        template<class T> operator Observable<T>() const {
            return Observable<T>::Create([](const Observer<T>&) { return Disposable(); });
        }
    };

    ReactiveProperty<bool> _connected;
};

} // namespace Kvd::Ibo
