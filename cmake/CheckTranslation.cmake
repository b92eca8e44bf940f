# Fails when a text of the sources has no translation, and leaves a file with the gaps in it to be filled.
#   cmake -DLUPDATE=program -DFOLDERS=a;b -DTRANSLATION=file.ts -DUPDATED=file.ts -P CheckTranslation.cmake

file(COPY_FILE "${TRANSLATION}" "${UPDATED}")
execute_process(COMMAND "${LUPDATE}" -silent -no-obsolete -locations none -I . ${FOLDERS} -ts "${UPDATED}"
    ERROR_QUIET COMMAND_ERROR_IS_FATAL ANY)
file(READ "${UPDATED}" messages)
string(REGEX MATCHALL "<source>[^<]*</source>[ \n]*<translation type=\"unfinished\"" gaps "${messages}")
if(gaps)
    string(REGEX REPLACE "<source>([^<]*)</source>[^\"]*\"unfinished\";?" "\n  \\1" gaps "${gaps}")
    message(FATAL_ERROR "These texts have no English:${gaps}\nTranslate them in ${UPDATED} and copy it to ${TRANSLATION}.")
endif()
