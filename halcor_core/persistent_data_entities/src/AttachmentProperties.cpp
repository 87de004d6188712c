#include "AttachmentProperties.h"

#include "ArgMap.h"
#include "ToStringHelper.h"

namespace {
constexpr qint16 hasThumbnailKey = 1;
}

QByteArray AttachmentProperties::toByteArray() const {
    ArgMap map;
    map.insertBool(hasThumbnailKey, m_hasThumbnail);
    return map.toByteArray();
}

AttachmentProperties AttachmentProperties::fromByteArray(const QByteArray& bytes) {
    AttachmentProperties properties;
    if (ArgMap map; ArgMap::fromByteArray(bytes, &map))
        map.getBool(hasThumbnailKey, &properties.m_hasThumbnail);
    return properties;
}

QString AttachmentProperties::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO).append("m_hasThumbnail", m_hasThumbnail).toString();
}
