const phone = document.createElement('iframe')
phone.src = `/phone.html${location.search}`
document.body.append(phone)
