#pragma once

#include <QObject>

namespace Brenlix {

class Log;

/// Knows every log by name, and which of them is written to at the moment.
class LogManager : public QObject {
    Q_OBJECT

public:
    static LogManager* getInstance();

    Log* getActiveLog() const; ///< null while there is none
};

} // namespace Brenlix
