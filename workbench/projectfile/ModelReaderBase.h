#pragma once

#include "workbench/projectfile/BaseXMLReader.h"
#include "workbench/projectfile/ModelLoadData.h"
#include "workbench/projectfile/NameTable.h"

#include <QByteArray>
#include <QDate>
#include <QDomDocument>
#include <QHash>
#include <QSet>
#include <optional>
#include <string>

namespace Brenlix::MODEL {
class Floorplan;
}

namespace Brenlix::WORKBENCH {

class Environment;

/// The frame of every project reader: it parses the document, reads the header and hands floor plan,
/// environment and cameras to operations that the reader of each version overrides.
///
/// A load runs `read` twice: on this class, for the header, and then on the reader that the header's version
/// asks for, made as a copy of the first. The copy shares the parsed document.
class ModelReaderBase : public BaseXMLReader {
public:
    /// The first version of the program that writes the current format.
    static constexpr const char* CURRENT_FORMAT = "1.4.3.3772";

    ModelReaderBase(const QByteArray& projectData, bool generateNames);
    ModelReaderBase(const ModelReaderBase& other);
    ModelReaderBase& operator=(const ModelReaderBase&) = delete;
    ~ModelReaderBase() override;

    /// Makes a floor plan or an environment where none is given. An autosave of another user is refused.
    /// What was read before a failure stays in the floor plan: clear it. The last flag makes no difference.
    bool read(bool isAutosave, const SmartPtr<MODEL::Floorplan>& floorplan,
              const SmartPtr<Environment>& environment, bool = false);
    bool isForeign() const { return m_isForeign; } ///< an autosave that was refused for that

    QString getClientVersion() const { return m_header.clientVersion; } ///< of the program that wrote it
    std::string getProjectId() const { return m_header.projectId; }
    int getProjectVersion() const { return m_header.projectVersion; }
    QDate getCreationDate() const { return m_header.created; }
    QDate getModificationDate() const { return m_header.modified; }

    /// Known from the header on. The floor plan gets this name too, unless another object has it.
    QString getProjectName() const { return m_header.projectName; }

    /// How many objects were left out, doors and windows replaced by panels, and materials left blank,
    /// because they were not to be had. The read succeeds nevertheless, and the user has to be told.
    int getNumMissingArticles() const { return m_numLeftOut + m_numFilledOpenings + m_blankMaterials.size(); }
    /// Those that were left out: a save would lose them for good, whereas it keeps what the others refer to.
    int getNumLeftOut() const { return m_numLeftOut; }

    virtual bool validate() { return true; } ///< against the version's schema; reading never does
    virtual bool readFloorplan(const QDomElement&) { return true; }
    virtual bool readEnvironment(const QDomElement&) { return true; } ///< null when the file has none
    virtual bool readCameraAdjustment(const QDomElement&) { return true; }

    /// The object with the element's "name" that is of exactly this class, or of any for a null `type`.
    /// During `read`, only what that has made counts; at other times, all that is registered.
    SmartPtr<BASE::BaseObject> findObjectByName(const QDomElement& element,
                                                const BASE::ClassRecord* type) const;

    /// The object that a reference means, of this class or one derived from it; found in the same way.
    template<typename T>
    SmartPtr<T> findReference(const QString& name) const {
        for (const SmartPtr<BASE::BaseObject>& object : findObjects(name))
            if (T* const found = dynamic_cast<T*>(object.get())) return found;
        return nullptr;
    }

    /// The same for the parent of something: any part of the building that has a place in the scene.
    SmartPtr<BASE::BaseObject> findParent(const QString& name) const;

    /// Also lets references find the object, whether or not it could take the name.
    void readName(const QDomElement& element, const SmartPtr<BASE::BaseObject>& object);

    void readAttributeGroups(const QDomElement& element, const SmartPtr<BASE::AttributedBaseObject>& object,
                             bool withName);
    static void readAttributeGroup(const QDomElement& element,
                                   const SmartPtr<BASE::AttributedBaseObject>& object);
    static void readNestedAttributeGroup(const QDomElement& element, BASE::AttributeGroup* parent);
    static void readAttribute(const QDomElement& element, BASE::AttributeGroup* group);

    /// False for a null element. What the element doesn't hold stays as it is.
    static bool readNode(const QDomElement& element, BASE::Node& node);

    /// Starts the download of a model file that is missing.
    static void prepareObjectFile(const SmartPtr<MODEL::Object>& object,
                                  ROZOZODOZERI::ModelMetaData* metaData);

    /// Finds the models of the objects that were queued since the last call, downloads them and loads the
    /// geometries. Where a model is missing or damaged, furniture is left out, and a door or window becomes a
    /// plain panel. False when the user aborts, and the floor plan is cleared then.
    bool loadObjects();

protected:
    /// What to answer for an element whose name an object of the class has already: that object, or null when
    /// it is one that encloses the element. Nothing for an element that is to be read.
    template<typename T>
    std::optional<SmartPtr<T>> findKnown(const QDomElement& element, const std::string& error) const {
        const SmartPtr<BASE::BaseObject> known = findObjectByName(element, T::getRTTIst());
        if (!known) return std::nullopt;
        return SmartPtr<T>(reportKnown(element, error) ? static_cast<T*>(known.get()) : nullptr);
    }

    void enterName(const QDomElement& element, const SmartPtr<BASE::BaseObject>& object); ///< renames nothing

    // Two ways for an element reader to answer null.
    static std::nullptr_t refuse(const std::string& error);
    /// For an object that can't be finished: clears it, and forgets it with all that was read into it.
    std::nullptr_t discard(const SmartPtr<BASE::AttributedBaseObject>& object);

    /// Names the floor plan, after its parts had their choice, and notes on it the names that were refused.
    void finishNames(const QDomElement& floorplanElement);

    const QByteArray m_projectData;
    const bool m_generateNames; ///< the inline materials of the oldest files don't keep their names
    SmartPtr<Environment> m_environment;
    SmartPtr<MODEL::Floorplan> m_floorplan;
    std::vector<ModelLoadData> m_objectsToLoad;
    int m_numLeftOut = 0;
    int m_numFilledOpenings = 0;
    QSet<QString> m_blankMaterials; ///< the file names that they refer to

private:
    struct Header {
        QString clientVersion = "0.0.0.0";
        std::string projectId = "0";
        int projectVersion = 0;
        QDate created;
        QDate modified;
        QString projectName;
    };

    struct Model {
        ROZOZODOZERI::ModelMetaData* metaData = nullptr; ///< only of the catalog's; valid, and not owned
        QString file;
    };

    /// Replaces the stored name of the object's file by its path. False when the model is not to be had.
    bool findModel(ModelLoadData& record);
    Model findCatalogModel(const QString& catalogId);     ///< without metadata for an unknown one
    void leaveOut(const SmartPtr<MODEL::Object>& object); ///< with all that stands on it
    bool openDocument(bool isAutosave);
    bool readHeader(const QDomElement& root);
    bool readContent(const QDomElement& root);
    QString getFloorplanTag() const;

    NameTable::Objects findObjects(const QString& name) const;
    static bool reportKnown(const QDomElement& element,
                            const std::string& error); ///< false for an enclosing one

    Header m_header;
    bool m_isForeign = false;
    QDomDocument m_document;               ///< null until the header has been read
    std::optional<NameTable> m_names;      ///< only during `read`
    QHash<QString, Model> m_catalogModels; ///< by catalog id
};

} // namespace Brenlix::WORKBENCH
