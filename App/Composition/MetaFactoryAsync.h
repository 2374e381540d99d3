#pragma once
#include "DI/Container.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Meta {

// Makes the game between matches: logs in, starts a session, shows the first screen.
class MetaFactoryAsync : public std::enable_shared_from_this<MetaFactoryAsync> {
public:
    explicit MetaFactoryAsync(std::shared_ptr<Jub::DI::IConfigurableScope> root) : _root(std::move(root)) {}

    // The scope of the meta game, which ends it when it is disposed. After an error nothing is left.
    Async<std::shared_ptr<Jub::DI::IScope>> LoadMeta(CancellationToken token = {});

private:
    Async<String> LogIn();
    Async<DateTime> GetServerTime(CancellationToken token);
    std::shared_ptr<Jub::DI::IScope> OpenMetaScope(const String& playerId) const;
    Async<> Start(std::shared_ptr<Jub::DI::IScope> meta, CancellationToken token);

    std::shared_ptr<Jub::DI::IConfigurableScope> _root;
};

} // namespace Kvd::Meta
