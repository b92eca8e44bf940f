#include "globals/files/parseXml.h"

#include <QDomDocument>
#include <gtest/gtest.h>

using namespace Brenlix;

namespace {

QByteArray nested(int depth) {
    return QByteArray("<a>").repeated(depth) + QByteArray("</a>").repeated(depth);
}

} // namespace

TEST(ParseXml, RefusesWhatIsBrokenOrCouldHarmTheProcess) {
    const std::pair<QByteArray, bool> cases[] = {
        {nested(256), true},
        {nested(257), false},
        {nested(200000), false},
        {"<a>" + QByteArray("<b c='1' d='2'>3</b>").repeated(150000) + "</a>", true},
        {"<a>" + QByteArray("<b c='1' d='2'>3</b>").repeated(250000) + "</a>", false},
        {"<a>" + QByteArray(100 << 20, ' ') + "</a>", false},
        {"<!DOCTYPE a><a/>", true},
        {"<!DOCTYPE a SYSTEM 'a[1].dtd'><a/>", true},
        {"<!DOCTYPE a [<!ENTITY e 'x'>]><a>&e;</a>", false},
        {"<!DOCTYPE a [ <!ATTLIST a b CDATA 'c'> ]\n><a/>", false},
        {"<a><b></a>", false},
        {"<a>", false},
        {"", false},
    };
    for (const auto& [xml, accepted] : cases) {
        QDomDocument document;
        QString error;
        EXPECT_EQ(parseXml(xml, false, document, &error), accepted) << xml.left(60).constData();
        EXPECT_EQ(error.isEmpty(), accepted) << xml.left(60).constData();
        EXPECT_EQ(document.documentElement().isNull(), !accepted) << xml.left(60).constData();
    }
}

TEST(ParseXml, SaysWhereTheErrorIs) {
    QDomDocument document;
    int line = 0, column = 0;
    EXPECT_FALSE(parseXml("<a>\n<b>\n  </c>", false, document, nullptr, &line, &column));
    EXPECT_EQ(line, 3);
    EXPECT_EQ(column, 6);
}

TEST(ParseXml, TakesPrefixesAsWrittenUnlessNamespacesAreWanted) {
    QDomDocument document;
    EXPECT_FALSE(parseXml("<gx:a/>", true, document));
    ASSERT_TRUE(parseXml("<gx:a gx:b='1' c='2'>Tür &amp; Tor</gx:a>", false, document));
    EXPECT_EQ(document.documentElement().tagName(), "gx:a");
    EXPECT_EQ(document.documentElement().attribute("gx:b"), "1");
    EXPECT_EQ(document.documentElement().attribute("c"), "2");
    EXPECT_EQ(document.documentElement().text(), "Tür & Tor");

    ASSERT_TRUE(parseXml("<gx:a xmlns:gx='urn:x'/>", true, document));
    EXPECT_EQ(document.documentElement().localName(), "a");
    EXPECT_EQ(document.documentElement().namespaceURI(), "urn:x");
}
