#include "globals/logging/MessageHandler.h"
#include "globals/logging/Log.h"
#include "globals/logging/LogManager.h"

#include <QXmlSchema>
#include <QXmlSchemaValidator>
#include <gtest/gtest.h>

using namespace Brenlix;

TEST(MessageHandler, LogsWhyADocumentIsInvalid) {
    const QByteArray text = R"(<xs:schema xmlns:xs="http://www.w3.org/2001/XMLSchema">
                                   <xs:element name="wall" type="xs:int"/>
                               </xs:schema>)";
    MessageHandler handler;
    QXmlSchema schema;
    schema.setMessageHandler(&handler);
    ASSERT_TRUE(schema.load(text));
    QXmlSchemaValidator validator(schema);
    EXPECT_FALSE(validator.validate(QByteArray("<wall>long</wall>"))); // with no log to write to

    Log log("validation", true);
    LogManager::getInstance()->setActiveLog(&log);
    EXPECT_TRUE(validator.validate(QByteArray("<wall>7</wall>")));
    EXPECT_EQ(log.getNumEntries(), 0u);
    EXPECT_FALSE(validator.validate(QByteArray("<wall>long</wall>")));
    ASSERT_EQ(log.getNumEntries(), 1u);
    EXPECT_EQ(log.getEntry(0)->getLevel(), E_LL_ERROR);
    const std::string message = log.getEntry(0)->getMessage();
    EXPECT_NE(message.find("wall"), std::string::npos) << message;
    EXPECT_EQ(message.find('<'), std::string::npos) << message;
}
