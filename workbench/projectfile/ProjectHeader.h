#pragma once

#include <QByteArray>
#include <QString>

namespace Brenlix::WORKBENCH {

/// What a stored project says of itself, without a load. What it doesn't say, or a damaged one, stays empty.
struct ProjectHeader {
    explicit ProjectHeader(const QByteArray& document);

    QString user;
    QString id;
    int version = 0;
    QString name;
};

} // namespace Brenlix::WORKBENCH
