#pragma once

#include "model/Floorplan.h"
#include "workbench/environment/Environment.h"
#include "workbench/projectfile/DocumentWriter.h"
#include "workbench/projectfile/ModelReaderCur.h"
#include "workbench/projectfile/schemas.h"

#include <QCoreApplication>
#include <QProcess>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

/// A project that was read without a workspace, in the two passes of a load.
struct ReadProject {
    explicit ReadProject(const QByteArray& document, bool isAutosave = false) {
        WORKBENCH::ModelReaderBase header(document, true);
        const bool hasHeader = header.read(isAutosave, floorplan, nullptr);
        isForeign = header.isForeign();
        if (!hasHeader) return;
        WORKBENCH::ModelReaderCur reader(header);
        succeeded = reader.read(isAutosave, floorplan, nullptr);
        numMissingArticles = reader.getNumMissingArticles();
    }
    ~ReadProject() { floorplan->clear(); }

    const SmartPtr<MODEL::Floorplan> floorplan = new MODEL::Floorplan;
    bool succeeded = false;
    bool isForeign = false;
    int numMissingArticles = 0;
};

inline QByteArray toDocument(const SmartPtr<MODEL::Floorplan>& floorplan) {
    return WORKBENCH::DocumentWriter(floorplan).write({"Haus", "7", 3, QDate(2020, 2, 29)}, nullptr);
}

/// Asks Qt, with the schema of a running server, and a second validator. They have to agree.
inline bool fitsSchema(const QByteArray& document, const QString& schema = "model_1_4_3.xsd") {
    QProcess xmllint;
    xmllint.start("xmllint", {"--noout", "--huge", "--schema",
                              QCoreApplication::applicationDirPath() + "/schemas/" + schema, "-"});
    xmllint.write(document);
    xmllint.closeWriteChannel();
    EXPECT_TRUE(xmllint.waitForFinished());
    const bool valid = WORKBENCH::checkAgainstSchema(document, schema) == WORKBENCH::Validity::VALID;
    EXPECT_EQ(valid, xmllint.exitCode() == 0) << xmllint.readAllStandardError().left(1000).toStdString();
    return valid;
}

/// Tells the first line in which two documents differ. Version and date change with every save.
inline testing::AssertionResult sameDocuments(const QByteArray& first, const QByteArray& second) {
    const QByteArrayList a = first.split('\n'), b = second.split('\n');
    for (int i = 0; i < std::max(a.size(), b.size()); ++i)
        if (a.value(i) != b.value(i) && !a.value(i).contains("<ProjectVersion>") &&
            !a.value(i).contains("<LastModified>"))
            return testing::AssertionFailure() << "line " << i + 1 << ":\n"
                                               << a.value(i).left(300).toStdString() << "\n"
                                               << b.value(i).left(300).toStdString();
    return testing::AssertionResult(!first.isEmpty());
}

/// With the first `from` in it replaced.
inline QByteArray changed(QByteArray document, const QByteArray& from, const QByteArray& to) {
    const int position = document.indexOf(from);
    EXPECT_GE(position, 0) << from.toStdString();
    return position < 0 ? document : document.replace(position, from.size(), to);
}

} // namespace Brenlix::TESTS
