#pragma once

#include "globals/units/MeasurementManager.h"
#include "gui/options/OptionPage.h"

#include <map>

class QComboBox;
class QLineEdit;

namespace Brenlix::GUI {

/// The page for units, caches and folders. It keeps no setting: the application fills it, reads it back and
/// does the work behind its buttons. A change by the user enables "apply" and "discard"; no setter does.
class GeneralOptionWidget : public OptionPage {
    Q_OBJECT

public:
    explicit GeneralOptionWidget(QWidget* parent = nullptr);

    /// In this order: an arrangement unit that equals the other one follows it from then on.
    void setConstructionUnit(E_MeasurementUnit unit);
    void setArrangementUnit(E_MeasurementUnit unit);
    E_MeasurementUnit getConstructionUnit() const;
    E_MeasurementUnit getArrangementUnit() const;

    void setMaxWebCacheSize(unsigned int megabytes);
    unsigned int getMaxWebCacheSize() const;

    void setScreenshotPath(const QString& path);
    void setAppCachePath(const QString& path);
    QString getScreenshotPath() const; ///< as typed
    QString getAppCachePath() const;

    void setWebCacheSize(unsigned int bytes) { showSize(m_webCacheSize, bytes); }
    void setCookiesSize(unsigned int bytes) { showSize(m_cookiesSize, bytes); }
    void setAutoCompDataSize(unsigned int bytes) { showSize(m_autoCompletionSize, bytes); }
    void setModelsSize(unsigned int bytes) { showSize(m_modelsSize, bytes); }
    void setMaterialsSize(unsigned int bytes) { showSize(m_materialsSize, bytes); }
    void setLogsSize(unsigned int bytes) { showSize(m_logsSize, bytes); }

    void setApplyButtonEnabled(bool enabled);
    void setResetButtonEnabled(bool enabled);

    /// "976 KB (1.000.000 Bytes)"
    static QString formatSize(unsigned int bytes);

Q_SIGNALS:
    void clearCache();
    void clearCookies();
    void clearAutoCompInfo();
    void clearModels();
    void clearMaterials();
    void clearLogs();

protected:
    void updateLanguage() override;

private:
    QComboBox* addUnitRow(const char* caption, bool mayFollow);
    QLabel* addCacheRow(const char* caption, const char* toolTip, void (GeneralOptionWidget::*signal)());
    QLineEdit* addFolderRow(const char* caption, const char* dialogTitle);
    PushButton* makeRowButton(const char* name, const char* toolTip);
    void showSize(QLabel* label, unsigned int bytes);
    void handleOptionChanged();

    QComboBox *m_constructionUnit, *m_arrangementUnit;
    NumberField* m_maxWebCacheSize;
    QLabel *m_webCacheSize, *m_cookiesSize, *m_autoCompletionSize, *m_modelsSize, *m_materialsSize,
        *m_logsSize;
    std::map<QLabel*, unsigned int> m_shownSizes;
    QLineEdit *m_appCachePath, *m_screenshotPath;
};

} // namespace Brenlix::GUI
